namespace Lumora.Client.TableUi;

/// <summary>One entry of a pattern list. <paramref name="cardInfo"/> is its example, if it has one.</summary>
public sealed record CzmjFanInfo(int multi, string title, string words, CzmjFanCardInfo? cardInfo)
{
    /// <summary>Builds an entry from the texts of the pattern table.</summary>
    public static CzmjFanInfo From(int multi, string name, string desc, string cards)
    {
        Log.Debug($"czmjFan :: {multi} , {name} , {desc} , {cards}");
        return new(multi, name, desc, CzmjFanCardInfo.Parse(cards));
    }
}
