/*
 * Brings the table back after a reload from what the model still holds. OnHomeReload first resets
 * the animation, hand and overlay state, then restores either the running exchange or the missing
 * suits, then the won tiles, the broke marks and the win music. CheckHideState comes last and
 * marks who has already chosen. RebuildSuits can end the whole reload, while RebuildWins reports
 * whether the local player has won, which decides the music.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Restores the current phase, the missing suits and all wins after a reload.</summary>
public sealed partial class ScmjGameControllerCompt
{
    /// <summary>The server's <see cref="Bean_Card_HandCardInfo.MoreData"/> of a won tile that was the fourth of an added kong.</summary>
    const int FromRobbedKong = 1;

    /// <summary>
    /// Reads its state from the model and not from obj. Without a model, only the exchange
    /// animation is reset.
    /// </summary>
    public override void OnHomeReload(object? obj)
    {
        ResetCardAni();
        if (Model is not { } model)
            return;
        // Being in readyList keeps the won tiles from being rebuilt, and ends RebuildSuits early
        // when no choice is open.
        var done = model.readyList.Contains(GameContext.Uid);
        if (GameUtils.IsAreaScMj())
        {
            ClearChangeCardAni();
            OwnHand?.GetScmjAb()?.SetChooseCardNum(1);
            SichuanOverlay?.Reset();
            // An unfinished exchange goes first: the suits are not rebuilt while it runs. False
            // from RebuildSuits also skips the wins, the broke marks and CheckHideState.
            if (model.deskInfo?.ChangeCardInfo is { Status: not Finished } exchange)
            {
                ChangeCard(exchange);
                AskResults(ResultConst.MyRoundOk, false);
            }
            else if (!GameUtils.IsWuXianHu() && !RebuildSuits(model, done))
                return;
            var won = RebuildWins(model, done);
            foreach (var seat in model.partnerList ?? [])
                ShowBrokenInfo(model.GetPlayerRelativeDirection(seat.Uid), seat.BrokenStatus, seat.InvestTime);
            if (won && GameUtils.IsCrazyMj())
                App.AudioManager.PlayGameBgm(AudioPath.GameBgmHu, isMatch: false);
        }
        CheckHideState(model);
    }

    /// <summary>False when the local player has no seat, and nothing more can be shown.</summary>
    bool RebuildSuits(GameModel model, bool done)
    {
        Overlay?.startTips.HideStartTips();
        Close(WindowConst.ScmjChangeCard, WindowConst.ScmjMissCardType);
        if (OwnSeat is not { } own)
            return false;
        if (model.deskInfo is not { } desk)
            return true;
        var choice = desk.ShortCardInfo;
        if (own.ShortCard == 0)
        {
            // The exchange is just over: a choice made now would be refused, and the server opens it in a moment.
            if (choice == null && desk.ChangeCardInfo != null)
                return true;
            // With neither a choice nor an exchange on the desk this still opens the choice, with
            // 0 as the remaining time and no list of who has chosen.
            OnShortCardStart(choice?.RemainTime ?? 0, choice?.Operate);
            AskResults(ResultConst.MyRoundOk, false);
            return true;
        }
        if (choice == null && done)
            return true;
        if (SichuanOverlay is { } overlay)
        {
            overlay.hasPlayMyAni = true;
            // While the choice is open, the others only show whether they have chosen; their suits
            // come from ShortResult once it is over. The local player's own suit is marked in both
            // cases.
            if (choice != null)
                overlay.ShowOtherPlayerState(ForSuit, choice.Operate);
            else
                foreach (var (uid, suit) in desk.ShortResult.Where(player => player.Key != GameContext.Uid))
                    overlay.ShowQueMenMark(uid, suit);
            overlay.ShowQueMenMark(GameContext.Uid, own.ShortCard);
        }
        if (choice == null)
            return true;
        // Reached when the local player has chosen but the choice is still open for the table, so
        // the clock and the waiting tip return.
        StartSuitClock(choice.RemainTime);
        AskResults(ResultConst.MyRoundOk, false);
        Overlay?.startTips.ShowStartTips(Wait, BannerPlace);
        return true;
    }

    /// <summary>True when the local player has won in this round.</summary>
    bool RebuildWins(GameModel model, bool done)
    {
        WonTiles?.Clear();
        // The rows are already cleared here, so a ready player keeps empty rows, and false means
        // no win music.
        if (done || model.handCardMap == null)
            return false;
        var won = false;
        foreach (var (uid, hand) in model.handCardMap)
        {
            var seat = model.GetPlayerRelativeDirection(uid);
            if (seat == Direction.Unknown)
                continue;
            if (seat == Direction.Front && Overlay is { } overlay)
                overlay.maxCrzayHuScore = Math.Max(overlay.maxCrzayHuScore, hand.Maxscore);
            foreach (var tile in hand.WinCardMap.Values)
            {
                // The winner's seat stands for the source too, and no effect is replayed for a win
                // that was shown before.
                WonTiles?.AddHuCard(seat, AsDiscard(tile), seat, hasEffect: false);
                // The robbed tile is hidden at the seat of tile.Uid, the player it came from, not
                // at the winner's.
                if (tile.MoreData == FromRobbedKong)
                    View?.HideKaKongCard(model.GetPlayerRelativeDirection(tile.Uid), tile.Cid);
            }
            if (hand.WinCardMap.Count == 0)
                continue;
            if (IsBloodBattle)
                SichuanOverlay?.ShowEndState(seat, (EndType)hand.WinType, hand.WinIndex);
            if (seat != Direction.Front)
                continue;
            // No early exit here, since players later in the map still need their tiles and ranks.
            won = true;
            SichuanOverlay?.HuAutoPlay();
        }
        // Must follow the loop: ShowMask counts the tiles in the front row to decide whether the
        // hand is greyed.
        ShowMask();
        OwnHand?.GetScmjAb()?.ClearTingMark();
        return won;
    }

    /// <summary>Marks the players who have already chosen.</summary>
    void CheckHideState(GameModel model)
    {
        if (SichuanOverlay is not { } overlay || model.deskInfo is not { } desk)
            return;
        // As in OnHomeReload, an unfinished exchange hides a suit choice that is also present.
        // Entries of Operate with the value true are the players who have chosen.
        if (desk.ChangeCardInfo is { Status: not Finished } exchange)
            foreach (var uid in exchange.Operate.Where(player => player.Value).Select(player => player.Key))
            {
                overlay.HideOhterPlayerState(uid, ForExchange);
                ShowChangeCardAniByDir(model.GetPlayerRelativeDirection(uid), isAni: false);
            }
        else if (desk.ShortCardInfo is { } choice)
            foreach (var uid in choice.Operate.Where(player => player.Value).Select(player => player.Key))
                overlay.HideOhterPlayerState(uid, ForSuit);
    }
}
