/*
 * Keeps the list of open hands in step with the server's pushes. Register hooks three messages: a
 * new round empties the model's MingPaiDirList, a declaration adds a seat to it, and a round's end
 * lets task news pop up in coin matches. The overlay is redrawn from that list, so the list must
 * change first.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Table hooks that run in every scene before, or instead of, a message's event.</summary>
static class TableMessages
{
    public static void Register()
    {
        var inbound = App.SocketMessageHandler;
        inbound.Before(PbMessage.ResHomeHomePlayFieldNumber, CloseHands);
        inbound.Before(PbMessage.PushDeskRoundEndInfoFieldNumber, AllowTaskNews);
        inbound.Before(PbMessage.PushDeskMingPaiResultFieldNumber, OpenHand);
    }

    /// <summary>A new round begins with every hand closed.</summary>
    static void CloseHands(PbMessage message)
    {
        if (Model is not { } model)
            return;
        Overlay?.openHands.Show([]);
        model.MingPaiDirList.Clear();
    }

    static void AllowTaskNews(PbMessage message)
    {
        if (IsCoinMatch)
            MatchTask.IsCanShowPop = true;
    }

    /// <summary>Handles a player declaring an open hand.</summary>
    static void OpenHand(PbMessage message)
    {
        Log.Debug("收到明牌消息推送");
        if (Model is not { } model)
            return;
        var push = message.PushDeskMingPaiResult;
        var seat = model.GetPlayerRelativeDirection(push.Uid);
        // The seat may be listed already, for instance by a reload, and must not appear twice.
        if (!model.MingPaiDirList.Contains(seat))
            model.MingPaiDirList.Add(seat);
        Log.Debug($"明牌方位：{seat}");
        if (seat == Direction.Front)
            TellOwnHand(isOpen: true);
        else if (push.HandCardLineInfo is { } hand)
        {
            Log.Debug($"明牌时手牌信息：{hand.HandCardMap}");
            View?.handCardViewMap.GetValueOrDefault(seat)?.ShowMingPai(hand.HandCardMap);
        }
        // Without an overlay only the drawing is skipped; the model already holds the seat.
        if (Overlay is not { } overlay)
            return;
        overlay.openHands.Show(model.MingPaiDirList);
        SichuanOverlay?.ShowEndState(seat, EndType.MingPai, 1);
    }
}
