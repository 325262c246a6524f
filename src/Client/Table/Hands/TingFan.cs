namespace Lumora.Client.Table;

/// <summary>Names the pattern that a discard leads to.</summary>
public sealed class TingFan : TilePlate
{
    const int Longest = 4;

    public override void Place() => PlaceAbove(null);

    /// <summary>Keeps clear of the tile's arrow, whose height depends on its kind.</summary>
    public void PlaceAbove(TingArrow? arrow) =>
        Place(new(0, arrow != null && TingArrow.IsAdvice(arrow.Kind) ? 0.107f : 0.085f, 0), new(14, 180, 0), 0.00075f);

    public void SetTingFanData(int fan)
    {
        var name = App.StringUtils.GetFanDes(fan);
        Label.Value = name.Length > Longest ? name[..Longest] : name;
    }
}
