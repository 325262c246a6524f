namespace Lumora.Client.Login;

/// <summary>The scenery of the loading screen.</summary>
[CalledByPatches]
public sealed class LoadingBg : BaseBehaviour;
