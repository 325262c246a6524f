namespace Lumora.Client.Samples;

/// <summary>A row of the list among the widgets.</summary>
sealed class SampleRow : BaseScrollerListRender
{
    public Text label = null!;

    public override void DataChanged() => label.Value = (string)data!;
}
