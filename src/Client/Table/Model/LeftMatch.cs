namespace Lumora.Client.Table;

/// <summary>
/// The match that the player has left, and to which he may return while it runs. Only the server knows where a player sits: nothing but
/// its messages changes this.
/// </summary>
public sealed class LeftMatch
{
    Bean_Home_HomeInfo? room;

    public bool IsRunning => room != null;

    /// <summary>-1 when there is none.</summary>
    public int RoomId => room?.HomeId ?? -1;

    /// <summary>Listens in every scene to the messages that say where the player sits. Its end is told by <see cref="TakeEnd"/>.</summary>
    public void Follow(SocketMessageHandler inbound)
    {
        inbound.Before(PbMessage.PushStageGlobalInfoFieldNumber, TakeSeat);
        inbound.Before(PbMessage.ResStageHomeExitFieldNumber, TakeExit);
        inbound.Before(PbMessage.ResHomeReloadFieldNumber, _ => Forget());
        inbound.Before(PbMessage.ResHomeMatchFieldNumber, _ => Forget());
        inbound.Before(PbMessage.PushStageHomeGoFieldNumber, _ => Forget());
    }

    public void Forget() => room = null;

    void TakeSeat(PbMessage message)
    {
        var info = message.PushStageGlobalInfo;
        var wasRunning = IsRunning;
        room = info.PlayerInfo?.Status == (int)PlayerStatus.PlayerStatusExit ? info.HomeInfo : null;
        // It ended while the connection was down.
        if (!wasRunning || info.HomeInfo != null)
            return;
        GameUtils.ToastTips("您离开的对局已结束");
        App.PopWindowManager.OnLeftMatchEnded();
    }

    void TakeExit(PbMessage message)
    {
        if (message.ResStageHomeExit is { PlayerInfo: { } player } exit && player.Uid == GameContext.Uid)
            room = player.Status == (int)PlayerStatus.PlayerStatusExit ? exit.HomeInfo ?? new() { HomeId = exit.HomeId } : null;
    }

    /// <summary>Handles the news that a seat has ended; false when it is not about the match that the player left.</summary>
    public bool TakeEnd(PbMessage message)
    {
        // Only who has left gets the round's change with it. He is still at the table if the answer to his exit was lost.
        var isAtTable =
            message.PushDeskCoinUpdate != null && TableNow.IsCoinMatch && App.SceneController.GetCurSceneKey() == SceneConst.Game;
        if ((room ?? (isAtTable ? TableNow.Model?.homeInfo : null)) is not { } left || message.PushHomeDisbanded?.HomeId != left.HomeId)
            return false;
        Forget();
        var change = message.PushDeskCoinUpdate?.UpdateInfo.GetValueOrDefault(GameContext.Uid)?.UpdateNum64 ?? 0;
        var text = AmountText.OfLeftMatch(change, GameUtils.IsBeanType(left.Category));
        GameUtils.ToastTips(text, 3, onRead: () => UnreadResult.Report(left.HomeId));
        App.PopWindowManager.OnLeftMatchEnded();
        return true;
    }
}
