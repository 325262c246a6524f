/*
 * Creates the free panel before it listens for messages, so the handlers have a panel to work on,
 * and replaces it at most once. CheckCreatePanel runs when the configuration or a bag answer
 * arrives, and decides only when both are there. Pushed keys of paid hands go into whichever panel
 * is current.
 */
namespace Lumora.Client.TableUi;

/// <summary>
/// Decides once per table which ready-hand panel it has: the one with the paid exact-count check, or the free one.
/// The free one serves until the item configuration has arrived.
/// </summary>
public sealed class CardTingPanelManager : BaseBehaviour
{
    public Template freeTemplate = null!,
        paidTemplate = null!;

    CardTingPanel panel = null!;
    bool hasGetConfig,
        hasCreateTing;

    protected override void OnCreate()
    {
        Create(freeTemplate);
        Listen(EventConst.UpdateOpenJiPaiQi, _ => MahjongSocketCmd.ReqMoreItems());
        Listen(SocketMsg.PushChaTingInfo, OnPushChaTingInfoBack);
        Listen(SocketMsg.ResMoreItems, OnReqBagItemsBack);
    }

    protected override void OnStart() => UpdateCardTing();

    void UpdateCardTing()
    {
        if (!App.BagManager.HasGetData())
            MahjongSocketCmd.ReqMoreItems();
        App.BagManager.ReqConfig(() =>
        {
            hasGetConfig = true;
            // The configuration may arrive after this object is gone.
            if (this.IsAlive())
                CheckCreatePanel();
        });
    }

    void OnReqBagItemsBack(object? body)
    {
        if (body is PbMessage { ResMoreItems.Items: { } items })
            App.BagManager.SetBagItems(items);
        CheckCreatePanel();
    }

    void CheckCreatePanel()
    {
        var bag = App.BagManager;
        if (!hasGetConfig || !bag.HasGetData() || hasCreateTing)
            return;
        // Set even when the free panel stays, so a card bought later does not change the panel.
        hasCreateTing = true;
        var closeChaTing =
            TableNow.IsAmongFriends
            || bag.GetItemById(CardTingPanelNew.CheckCard) == null && !bag.CheckItemShowByID(CardTingPanelNew.CheckCard);
        if (closeChaTing)
            return;
        // Read before the panel is destroyed. The keys go into the new panel before it opens,
        // since ShowTingInfo looks there to tell whether a hand is paid for.
        var shown = panel.Object.ActiveSelf;
        var cid = panel.showCid;
        var keys = panel.chaTingKeys;
        panel.Object.DestroyNow();
        Create(paidTemplate);
        panel.chaTingKeys.UnionWith(keys);
        if (shown)
            App.ViewManager.Open(ViewConst.CardTing, cid);
    }

    void Create(Template template)
    {
        panel = template.Instantiate<CardTingPanel>(Transform);
        panel.Object.Name = nameof(CardTingPanel);
    }

    void OnPushChaTingInfoBack(object? body)
    {
        if (body is not PbMessage { PushChaTingInfo.Keys: { } keys })
            return;
        Log.Debug($"OnPushChaTingInfoBack_ {keys}");
        // The pushed list replaces the old one rather than adding to it.
        panel.chaTingKeys.Clear();
        panel.chaTingKeys.UnionWith(keys);
    }
}
