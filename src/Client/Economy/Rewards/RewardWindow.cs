/*
 * Shows rewards as a centred row of cells and, once they are claimed, resumes what was waiting for
 * them. Open fills the table of explanations, then builds the cells that read from it; the
 * quick-start check and the notice of the next room come later because each may replace the
 * description line. PressClose goes through OnClaim as well, which calls CheckAlmsCloseFunc before
 * it closes the window, since Close sets that function to null.
 */
namespace Lumora.Client.Economy;

/// <summary>Shows one or several rewards. Claiming them resumes whatever was waiting for them.</summary>
public sealed class RewardWindow : BaseWindow
{
    const float CellDistance = 180;
    const int SortingOrder = 80;

    public Text desc = null!;
    public Transform ItemContent = null!,
        hengfuzuoRectTransform = null!,
        hengfuyouRectTransform = null!;
    public Template PrefabItem = null!;

    /// <summary>What each item is good for, by its id.</summary>
    readonly Dictionary<int, string> itemDescDict = [];

    /// <summary>The coins were needed for a match, which starts when they are claimed.</summary>
    bool isQuickStart;
    float ribbonWidth;

    public override void InitUI()
    {
        base.InitUI();
        // Taken before FitRibbons first changes the width; FitRibbons multiplies this stored
        // value, so repeated resizing does not compound the factor.
        ribbonWidth = hengfuzuoRectTransform.Width;
        FitRibbons();
        this.WhenResized(FitRibbons);
    }

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        InitItemDescDictConfig();
        // Cleared on each opening, so that a flag from an earlier reward cannot start a match when
        // this one is claimed.
        isQuickStart = false;
        ShowDesc("");
        App.DisplayUtils.RemoveAllChild(ItemContent);
        if (datas is [RewardInfo one])
        {
            AddCell(one, 0, 0);
            // A dress-up item's desc is its name, which the cell already shows below the picture.
            ShowDesc(one.itemType == RewardType.ItemCloth ? "" : one.desc);
            // Must follow ShowDesc, which has just put the raw marker "quick_start" on the line;
            // this blanks it again.
            HandleQuickStart(one);
        }
        else if (datas is [List<RewardInfo> list, ..])
        {
            // Offsets are symmetric about the middle: three cells stand at -180, 0 and 180, two at
            // -90 and 90. Dividing by 2f keeps the half steps that an even count needs.
            for (var i = 0; i < list.Count; i++)
                AddCell(list[i], i, (i - (list.Count - 1) / 2f) * CellDistance);
            // Only the first reward of a list can carry the quick-start marker; an empty list
            // yields null and changes nothing.
            HandleQuickStart(list.FirstOrDefault());
        }
        else
            Args(datas).LogMismatch(0, typeof(RewardInfo), typeof(List<RewardInfo>));
        AnnounceNextRoom();
        Android.SendToJava(AndroidType.ShowBannerAd);
        App.AudioManager.PlaySound(AudioPath.GongxihuodeNew);
        SortCanvas();
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        App.AlmsMgr.SetAlmsCloseFunc(null);
        Android.SendToJava(AndroidType.ClearBannerAd);
    }

    /// <summary>A tap on the background does not close it; the reward must be claimed.</summary>
    public override void OnCloseBkg() { }

    protected internal override bool PressClose()
    {
        // Claims instead of merely closing, so a waiting quick start still goes ahead.
        OnClaim();
        return true;
    }

    /// <summary>
    /// Money has fixed texts, None keeps the text that the reward brought along, and the rest are
    /// looked up by bag id. An unknown id gives "", and RewardItem then ignores taps on that cell.
    /// </summary>
    public string GetItemDescByRewardInfo(RewardInfo? info) =>
        info?.itemType switch
        {
            null => "",
            RewardType.None => info.bubbleDesc,
            RewardType.Coin => "用于金币场玩法输赢结算",
            RewardType.Diamond => "可在商城兑换金币和道具",
            RewardType.Ticket => "可兑换金币、金豆等道具",
            RewardType.Bean => "用于不洗牌玩法的输赢结算",
            _ => itemDescDict.GetValueOrDefault(BagManager.BagIdOf(info.itemID), ""),
        };

    void InitItemDescDictConfig()
    {
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.ClothConfig,
            _ =>
            {
                // Assigning through the indexer lets a repeated id or a later opening overwrite
                // the text, where Add would throw.
                foreach (var row in ConfigCenter.Instance.GetConfig(ConfigConst.ClothConfig).Items("data"))
                    itemDescDict[row.Int("id")] = row.Text("appDes");
            }
        );
        // A reward can come before the lobby has loaded the bag.
        if (!App.BagManager.HasGetData() && ConfigCenter.Instance.HasConfig(ConfigConst.ItemConfig))
            App.BagManager.ReqConfig();
        foreach (var entry in App.BagManager.GetLocalItemCfg().Items("itemConfig"))
            itemDescDict[entry.Int("itemId")] = entry.Text("info");
    }

    void AddCell(RewardInfo reward, int index, float x)
    {
        // Has to precede UpdateData, which copies bubbleDesc into the cell. It changes the
        // caller's RewardInfo and replaces any text set there, except for type None.
        reward.SetItemBubbleDesc(GetItemDescByRewardInfo(reward));
        var cell = PrefabItem.Instantiate<RewardItem>(ItemContent);
        cell.Transform.AnchoredPosition = new(x, 0);
        cell.UpdateData(reward, index);
    }

    void HandleQuickStart(RewardInfo? info)
    {
        if (info?.desc != RewardInfo.QuickStart)
            return;
        isQuickStart = true;
        ShowDesc("");
    }

    void ShowDesc(string words)
    {
        desc.Value = words;
        desc.Object.SetActive(words != "");
    }

    /// <summary>The ribbons beside the title are wider on a long screen.</summary>
    void FitRibbons() =>
        hengfuzuoRectTransform.Width = hengfuyouRectTransform.Width =
            ribbonWidth * (App.DeviceManager.GetIsLongDevice() ? DisplayUtils.LONG_DEVICE_SCALE_RATIO_X : 1);

    /// <summary>After a round the player may have the wrong balance for its level of rooms, and goes on in another.</summary>
    void AnnounceNextRoom()
    {
        var session = PlayerInfoMgr.Instance;
        // Speaks up only when the last room refuses the player and another one accepts him;
        // otherwise the description stays as it was.
        if (
            QuickStartNewMgr.Instance.enterType is GoldEnterType.NextRound or GoldEnterType.ChangeDesk
            && session.curServerConfigInfo is { } last
            && session.IsCanEnter(last) != HallEnterResult.Success
            && session.GetCanPlayServerConfig() is { } next
        )
            ShowDesc($"即将前往{GameUtils.GetLevelName(next.level)}进行对局");
    }

    void SortCanvas()
    {
        // Over the shop, lobby or welfare centre the window is always sorted outside the table,
        // and NewResult or the noble window raises it to the top layer. Elsewhere one of the
        // listed windows must be showing, or the first argument is false.
        var overPlace = App.WindowManager.AnyShown(WindowConst.ShopWindow, WindowConst.NewHallMainWindow, WindowConst.WelfareCenterWindow);
        var onTop =
            // The noble window uses a sorting order above 80 even without the shop, and would cover the claim button.
            App.WindowManager.AnyShown(WindowConst.GameNobleMainWindow)
            || (
                overPlace
                    ? App.WindowManager.AnyShown(WindowConst.NewResult)
                    : App.WindowManager.AnyShown(
                        WindowConst.NoviceWelfareWindow,
                        WindowConst.RealNameWindow,
                        WindowConst.NoticeWindow,
                        WindowConst.GoldBrokenWindow,
                        WindowConst.BrokeExchangeWindow,
                        WindowConst.BrokeBuyWindow
                    )
            );
        this.SortOutsideTable(overPlace || onTop, SortingOrder, onTop ? WindowSorting.TopLayer : WindowSorting.DefaultLayer);
    }

    void OnClaim()
    {
        App.AlmsMgr.CheckAlmsCloseFunc();
        if (isQuickStart)
        {
            // Runs only for a marked reward, and before the window closes.
            QuickStartNewMgr.Instance.BuyGoldCallBack();
            App.MessageCenter.Dispatch(EventConst.BuyGoldCallBack);
        }
        App.WindowManager.CloseWindow(this);
        if (App.PopWindowManager.CanOpenActivity())
            App.PopWindowManager.UpdateActivity();
    }
}
