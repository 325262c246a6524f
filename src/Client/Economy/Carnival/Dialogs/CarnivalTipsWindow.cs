namespace Lumora.Client.Economy;

/// <summary>The carnival's plain message.</summary>
public sealed class CarnivalTipsWindow : CarnivalDialog
{
    /// <summary>The colour of a closing note, which is too light for the ivory card.</summary>
    public const string NoteColour = "#cca37a";

    public SceneObject notePlate = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        notePlate.SetActive(tipsText.Value.Contains(NoteColour));
    }
}
