namespace Lumora.Client.Framework;

/// <summary>Whether a box is ticked.</summary>
public enum CheckBoxType
{
    Normal = 1,
    Checked = 2,
}
