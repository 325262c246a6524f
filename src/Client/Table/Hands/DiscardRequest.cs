using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Checks whether the local player may discard a tile, and asks the server for it. Both tables use it.</summary>
sealed class DiscardRequest
{
    const long AnswerTime = 1000;
    (int Sid, long Time) asked;

    /// <summary>
    /// Sends the discard. The hand changes only when the server confirms; until then the same tile is sent at most once a second.
    /// </summary>
    public void Send(IFrontCard card, bool hidesOffers)
    {
        if (Model is not { } model || card.GetCardInfo() is not { } tile)
            return;
        var now = GameUtils.GetTimestamp();
        if (asked.Sid == tile.Sid && now - asked.Time < AnswerTime)
            return;
        asked = (tile.Sid, now);
        if (hidesOffers)
            View?.HideActionSelectPanel();
        model.IsPutDown = true;
        MahjongSocketCmd.Putdown(tile.Sid, model.deskInfo?.HomeId ?? 0);
    }

    /// <summary>Resets the repeat limit, so that the next request is sent at once.</summary>
    public void Forget() => asked = default;

    public static bool IsAllowed(IFrontCard card, int tilesInHand)
    {
        // The state also says "discard" while another player has to.
        if (Model is not { } model || card.GetCardInfo() is not { } tile || !HandSize.HasExtraTile(tilesInHand))
            return false;
        if (App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.CheckCanPutDownCard(tile) == false)
            return false;
        var instead = model.roundStatus == ERoundStatus.PickUpWaitActionConfirm && IsCoinMatch;
        if (model.roundStatus != ERoundStatus.ReadyPutdown && !instead)
            return false;
        var category = model.homeInfo?.Category ?? 0;
        if (GameUtils.IsCrazyMjType(category) || category == (int)GameType.TypeXueLiuChengHe)
            return !instead || !(View?.scmjHuCardView?.FrontHuPaiNum() > 0);
        if (!ShowCardItem.IsWild(tile.Cid))
            return true;
        if (category == (int)GameType.TypeHongZhongMj ? IsFriendRoom : GameUtils.CanPlayGhostType(category))
            return true;
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.ShowGhostTip);
        return false;
    }
}
