using static Lumora.Client.Economy.WelfareCenterRewardState;

namespace Lumora.Client.Economy;

/// <summary>The welfare centre: one card for each way to get free coins, those with something to claim first.</summary>
public sealed class WelfareCenterWindow : BaseWindow
{
    /// <summary>The row of the activities' configuration that switches rewarded videos off.</summary>
    const int VideoSwitchId = 166;
    const float CardPitch = 360,
        NarrowestRow = 1122;

    public Template Prefab = null!;
    public Transform parentTransForm = null!,
        contentRect = null!;

    /// <summary>Relief is for players with fewer coins than this.</summary>
    long minEnterGold;

    /// <summary>Counts the times that the cards were shown, since one of them may come late.</summary>
    int rebuilds;

    /// <summary>Rebuilds the cards if the window is open.</summary>
    public static void Refresh() => App.WindowManager.GetWindow<WelfareCenterWindow>(WindowConst.WelfareCenterWindow)?.UpdateShow();

    /// <summary>Tells whether rewarded videos are switched off, which only one channel can do.</summary>
    public static void OnCloseVideo(Action<bool> answer)
    {
        if (Android.GetChannel() != AndroidChannel.VIVO)
        {
            answer(false);
            return;
        }
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.CommonActivityConfig,
            _ =>
                answer(
                    ConfigCenter.Instance.GetConfigByNameId(ConfigConst.CommonActivityConfig, VideoSwitchId) is not { } entry
                        || Json.Parse(entry.Text("data")).Get("open").Is(JsonValueKind.True)
                )
        );
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        // A claimed online reward changes its state only with the push after the answer.
        Listen(EventConst.UpdateOnlineRewardData, UpdateWelfareCenterRedPoint);
        Listen(EventConst.GetReliefData, UpdateWelfareCenterRedPoint);
        ConfigCenter.Instance.GetConfigByName(ConfigConst.HomeConfig, OnRooms);
    }

    void OnRooms(string text)
    {
        if (!this.IsAlive())
            return;
        if (Json.Parse<BeanHomeRes>(text)?.data is { Count: > 0 } rooms)
            minEnterGold = AlmsMgr.CheapestEntry(rooms);
        Statistic.WelfareShown();
        UpdateShow();
    }

    void UpdateWelfareCenterRedPoint(object? body) => UpdateShow();

    public void UpdateCurrency(object? body) => UpdateShow();

    public void UpdateShow()
    {
        if (!ConfigCenter.Instance.HasConfig(ConfigConst.AppFunction))
            return;
        var entries = Entries().FindAll(each => each.isOpen);
        foreach (var card in Cards)
            if (!entries.Exists(entry => entry.type == card.data.type))
                card.Object.Destroy();
        var rebuild = ++rebuilds;
        foreach (var entry in entries)
            if (entry.type != ActivityType.FreeGold)
                ShowCard(entry);
            else
                OnCloseVideo(closed =>
                {
                    if (!closed && this.IsAlive() && rebuild == rebuilds)
                        ShowCard(entry);
                });
        contentRect.Width = entries.Count < 4 ? NarrowestRow : CardPitch * entries.Count;
    }

    [CalledByPatches]
    public void RemoveAllListViewItem() => App.DisplayUtils.RemoveAllChild(parentTransForm);

    WelfareCenterItem[] Cards => [.. parentTransForm.Object.GetComponentsInChildren<WelfareCenterItem>()];

    /// <summary>A card that is there already stays: the player may just be pressing it.</summary>
    void ShowCard(WelfareCenterItemData entry)
    {
        var card = Array.Find(Cards, card => card.data.type == entry.type) ?? Prefab.Instantiate<WelfareCenterItem>(parentTransForm);
        card.Transform.SetAsLast();
        card.UpdateShow(entry);
    }

    List<WelfareCenterItemData> Entries()
    {
        var wellness = ConfigCenter.Instance.GetConfig(ConfigConst.AppFunction).FirstItem("data").Text("wellness");
        var kinds = Json.Parse(wellness).Items().Select(kind => (ActivityType)kind.AsInt()).ToList();
        if (TimedOnlineRewardMgr.Instance.isOpen)
        {
            var relief = kinds.IndexOf(ActivityType.Relief);
            kinds.Insert(relief >= 0 ? relief : kinds.Count, ActivityType.OnlineReward);
        }
        return [.. kinds.Select(Entry).Order(new WelfareCenterItemDataCompare())];

        WelfareCenterItemData Entry(ActivityType kind, int index) =>
            new(index, kind, StateOf(kind), kind != ActivityType.Sign || App.SignManager.IsOpen(), minEnterGold);
    }

    static WelfareCenterRewardState StateOf(ActivityType kind) =>
        kind switch
        {
            ActivityType.Sign => App.SignManager.RewardState(),
            ActivityType.FreeGold when App.ViewManager.GetView<NewHallView>(ViewConst.Hall)?.CheckVideoRewardIcon() == true => canGety,
            ActivityType.Relief when App.AlmsMgr.reliefData != null && App.AlmsMgr.Due() is { Free: > 0 } or { Video: > 0 } => canGety,
            ActivityType.OnlineReward when TimedOnlineRewardMgr.Instance.CheckCanGetAward() => canGety,
            ActivityType.OnlineReward when TimedOnlineRewardMgr.Instance.CheckAllClaimed() => hasGet,
            _ => noGet,
        };

    /// <param name="kind">What the shop shows, see <see cref="GameUtils.OpenShop(int, int)"/>.</param>
    void OnClickCurrency(int kind)
    {
        if (kind is < 0 or > 3)
            return;
        GameUtils.OpenShop(kind, -1);
        if (kind == 0)
            Statistic.CoinsButton();
    }
}
