using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The Sichuan rules: three tiles are exchanged, each player gives up a suit, play continues after wins, and a player may go broke
/// mid-round. One file per phase.
/// </summary>
public sealed partial class ScmjGameControllerCompt : BaseGameControllerCompt
{
    /// <summary>How far above its own place the tip about the exchange and the missing suit stands.</summary>
    const float BannerPlace = 27;

    readonly (string Event, MessageDelegate Listener)[] listeners;
    ScmjChangeCardAniView? changeCardAni;
    ScmjHuCardView? gameHuCardView;

    public ScmjGameControllerCompt() =>
        listeners = [
            (SocketMsg.CHANGE_CARD, OnChangeCard),
            (SocketMsg.CHANGE_CARD_RESULT, OnChangeCardResult),
            (SocketMsg.SHORT_CARD, OnHandleShortCardStart),
            (SocketMsg.SHORT_CARD_RESULT, OnShortCardEnd),
            (SocketMsg.SHORT_CARD_MY_RESULT, OnMyShortCardEnd),
            (SocketMsg.CHANGE_CARD_ACTION_END, OnChangeCardActionEnd),
            (SocketMsg.SHORT_CARD_ACTION_END, OnShortCardActionEnd),
            (SocketMsg.XUELIU_HU, OnHu),
            (SocketMsg.PRE_BANKRUPT, OnBankrupt),
            (EventConst.LOOP, TimerLoop),
            (SocketMsg.SocketDeskMyInfo, UpdateBrokeTime),
        ];

    /// <summary>The exchange animation; null while there is no table view.</summary>
    ScmjChangeCardAniView? Exchange => changeCardAni.IsAlive() ? changeCardAni : changeCardAni = View?.changeCardAniView;

    /// <summary>The rows of won tiles.</summary>
    ScmjHuCardView? WonTiles => gameHuCardView.IsAlive() ? gameHuCardView : gameHuCardView = View?.scmjHuCardView;

    static bool IsBloodBattle => Model?.homeInfo?.Category == (int)GameType.TypeXueZhanDaoDi;

    public override void Init(object?[] datas) => playType = PlayType.AreaSc;

    public override void AddListener()
    {
        foreach (var (name, listener) in listeners)
            App.MessageCenter.AddListener(name, listener);
    }

    public override void RemoveListener()
    {
        foreach (var (name, listener) in listeners)
            App.MessageCenter.RemoveListener(name, listener);
    }

    /// <summary>Runs whenever the table view is cleared.</summary>
    public override void Clear()
    {
        queArr.Clear();
        WonTiles?.Clear();
        ClearChangeCardAni();
        Close(WindowConst.ScmjMissCardType, WindowConst.ScmjChangeCard);
        if (Overlay is { } overlay)
            overlay.earlyFinish.HasXueZhanHu = false;
        SichuanOverlay?.Reset();
    }
}
