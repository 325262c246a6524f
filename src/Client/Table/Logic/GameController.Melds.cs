using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Meld pushes and their hints.</summary>
public sealed partial class GameController
{
    /// <summary>Seconds after which the tip about a player's many melds follows the word of the call.</summary>
    const float MeldTipDelay = 2;

    void OnFuuroChanged(object? body)
    {
        if (body is not PbMessage { PushDeskFuuroCardInfo: { FuuroCardInfo: { } meld } push })
            return;
        CheckShowKongHint(meld);
        var seat = Model.GetPlayerRelativeDirection(push.Uid);
        Model.UpdateFuuro(meld);
        if (View is { } table)
        {
            if (seat == Direction.Front)
                table.HideCardsSelectPanel();
            table.NewFuuro(seat, meld, isNeedAction: true, isNeedRemove: true, Direction.Unknown);
        }
        Model.TakeMeldTiles(meld);
        if (Room is not { FourthMeldCostsItsFeeder: true } || Model.homeInfo == null)
            return;
        GameTipType? tip = GetPengGangTimes(push.Uid) switch
        {
            3 => GameTipType.JiuZhangLuoDi,
            4 => GameTipType.ShiErZhangLuoDi,
            _ => null,
        };
        if (tip is { } words)
            InvokeLater(() => View?.PlayGameTip(seat, words), MeldTipDelay);
    }

    /// <summary>In the free room a kong costs the others nothing.</summary>
    void CheckShowKongHint(Bean_Card_FuuroCardInfo meld)
    {
        if (Room is not { level: 0 })
            return;
        var concerned = (FuuroType)meld.Type switch
        {
            FuuroType.AnKong or FuuroType.KaKong => meld.Uid != GameContext.Uid,
            FuuroType.MinKong => meld.PutdownUid == GameContext.Uid,
            _ => false,
        };
        if (concerned)
            Overlay?.notices.Say(NoticeRank.Round, "包赢场杠牌不输金币");
    }

    /// <summary>The number of a player's melds.</summary>
    public int GetPengGangTimes(long uid) => Model.fuuroInfo.GetValueOrDefault(uid)?.Count ?? 0;

    /// <summary>Which of a meld's four places lie face down; null for the usual ones. A code patch may replace it, as the next.</summary>
    public List<bool>? GetFuuroShowArray(int type) => null;

    /// <summary>Whether a chow shows its claimed tile in the middle.</summary>
    public bool GetShowChiInCenter() => false;
}
