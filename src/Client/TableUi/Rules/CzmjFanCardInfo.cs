namespace Lumora.Client.TableUi;

/// <summary>The example hand of a pattern: melds, and tiles in hand.</summary>
public sealed record CzmjFanCardInfo(List<Bean_Card_FuuroCardInfo> fuuroList, List<int> handCardList)
{
    const string Pong = "(碰)",
        Kong = "(杠)";

    /// <summary>Reads a text like "22(碰),11,11"; what is no tile is skipped, and a text without tiles gives null.</summary>
    public static CzmjFanCardInfo? Parse(string cards)
    {
        var info = new CzmjFanCardInfo([], []);
        foreach (var piece in cards.Split(','))
        {
            if (!int.TryParse(piece.Replace(Pong, "").Replace(Kong, ""), out var cid) || cid <= 0)
                continue;
            if (piece.Contains(Pong) || piece.Contains(Kong))
                info.fuuroList.Add(
                    new()
                    {
                        Type = (int)(piece.Contains(Pong) ? FuuroType.Pong : FuuroType.MinKong),
                        CardList = { new Bean_Card_HandCardInfo { Cid = cid } },
                    }
                );
            else
                info.handCardList.Add(cid);
        }
        return info.fuuroList.Count + info.handCardList.Count > 0 ? info : null;
    }
}
