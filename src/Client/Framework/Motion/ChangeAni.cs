namespace Lumora.Client.Framework;

/// <summary>Starts one of the three motions of a stack of exchanged tiles, through the animator on its object.</summary>
public sealed class ChangeAni : Component
{
    public const string Left = "Left",
        Right = "Right",
        Across = "S";

    public void PlayL() => Set(Left);

    public void PlayR() => Set(Right);

    public void PlayS() => Set(Across);

    void Set(string parameter) => Object.GetComponent<Animator>()?.SetBool(parameter, true);
}
