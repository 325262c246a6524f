namespace Lumora.Client.Login;

/// <summary>The scenery of the loading screen.</summary>
public sealed class LoadingBg : BaseBehaviour;
