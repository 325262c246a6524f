namespace Lumora.Client.Economy;

/// <summary>A countdown in three numbers: days, hours and minutes, or on the last day hours, minutes and seconds.</summary>
public sealed class CarnivalTimeCompt : Component
{
    const float UnitGap = 20,
        GroupGap = 49;

    /// <summary>The words for days, hours, minutes and seconds.</summary>
    static readonly string[] unitSprites = ["fridaynight_title_02", "fridaynight_title_03", "fridaynight_title_04", "fridaynight_title_05"];

    public Transform[] groups = null!;
    public Text[] numbers = null!;
    public Image[] units = null!;

    public void SetTime(long ms)
    {
        var seconds = ms / 1000;
        ReadOnlySpan<long> values = [seconds / DateUtils.Day, seconds / 3600 % 24, seconds / 60 % 60, seconds % 60];
        var days = values[0];
        var first = days > 0 ? 0 : 1;
        var x = 0f;
        for (var i = 0; i < groups.Length; i++)
        {
            numbers[i].Value = $"{values[first + i]:00}";
            units[i].Sprite = unitSprites[first + i];
            units[i].SetNativeSize();
            groups[i].AnchoredPosition = new(x, 0);
            units[i].Transform.AnchoredPosition = new(x + groups[i].Width + UnitGap, 0);
            x += groups[i].Width + GroupGap;
        }
    }
}
