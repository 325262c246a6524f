namespace Lumora.Client.Economy;

/// <summary>The skin shop's rules: what can be worn or bought, the use and renew actions, and the hints that lead to the shop.</summary>
public sealed partial class NewSkinMgr : Singleton<NewSkinMgr>
{
    static readonly Dictionary<ClothType, string> typeNames = new()
    {
        [ClothType.Desk] = "牌桌",
        [ClothType.CardBack] = "牌背",
        [ClothType.CardEffect] = "出牌特效",
        [ClothType.CardHuEffect] = "胡牌特效",
        [ClothType.Frame] = "头像框",
        [ClothType.Bubble] = "气泡",
    };

    /// <summary>How often the player has come to the lobby since the start or the last logout.</summary>
    int hallSceneCnt;

    static NewHallView? Hall => App.ViewManager.GetView<NewHallView>(ViewConst.Hall);

    public void ClearData() => hallSceneCnt = 0;

    // ---- decisions ----

    public bool CheckCanUse(UserClothItemData item) =>
        item.sellType == GetClothType.Free
        || item.canUse
        || item.sellType is GetClothType.OnlyVip or GetClothType.TicketOrVip && VipMgr.Instance.GetIsVip();

    public bool CheckCanBuy(UserClothItemData item) =>
        !(item.sellType == GetClothType.TicketOrVip && VipMgr.Instance.GetIsVip())
        && !(item.canUse && item.unLockTime < 0)
        && item.sellType != GetClothType.Activity
        && CurrencyOf(item.sellType) != RewardType.None;

    /// <summary>Tells the player of a shortage; in the lobby it offers the way to the shop.</summary>
    public bool CheckCurrencyEnough(GetClothType sellType, int price)
    {
        var user = PlayerInfoMgr.Instance.loginData.userInfo;
        return CurrencyOf(sellType) switch
        {
            RewardType.Ticket => App.TicketMgr.Count >= price || Short("翠岭币不足", ShopTabIndex.Ticket),
            RewardType.Diamond => user.GetTotalDiamonds() >= price || ShortOfDiamonds(),
            RewardType.Coin => user.coin >= price || Short("金币不足", ShopTabIndex.Gold),
            _ => false,
        };

        static bool ShortOfDiamonds()
        {
            DiamondSources.TellShortage();
            return false;
        }

        static bool Short(string text, ShopTabIndex tab)
        {
            if (App.SceneController.GetCurSceneKey() == SceneConst.Hall)
                GameUtils.ShowSmallPop(
                    PopUpType.NORMAL,
                    text + "，立刻去补充一些？",
                    sureCallBack: () => GameUtils.OpenShop(tab),
                    cancelCallBack: () => { }
                );
            else
                GameUtils.ToastTips(text, 2);
            return false;
        }
    }

    // ---- names ----

    public int GetStatisticTypeByClothType(ClothType type) =>
        type switch
        {
            ClothType.Suit => 1,
            ClothType.Desk => 2,
            ClothType.CardBack => 3,
            ClothType.CardEffect => 4,
            ClothType.CardHuEffect => 5,
            ClothType.Frame => 6,
            ClothType.Bubble => 7,
            _ => -1,
        };

    public string GetNameByClothType(ClothType type) => typeNames.GetValueOrDefault(type, "");

    public ClothType GetTypeByClothName(string name) => typeNames.FirstOrDefault(pair => pair.Value == name).Key;

    public string GetPriceIconByType(GetClothType sellType) =>
        CurrencyOf(sellType) switch
        {
            RewardType.Ticket => "ticket",
            RewardType.Diamond => "zuanshi",
            RewardType.Coin => "jinbi",
            _ => "",
        };

    public string GetPriceNameByType(GetClothType sellType) =>
        CurrencyOf(sellType) is not RewardType.None and var currency ? RewardInfo.GetName(currency) : "";

    static RewardType CurrencyOf(GetClothType sellType) =>
        sellType switch
        {
            GetClothType.TicketOrVip
            or GetClothType.OnlyTicket
            or GetClothType.Activity
            or GetClothType.LimitLoginAndTicket
            or GetClothType.LimitSkinAndTicket => RewardType.Ticket,
            GetClothType.Diamonds => RewardType.Diamond,
            GetClothType.Gold => RewardType.Coin,
            _ => RewardType.None,
        };

    // ---- actions ----

    /// <summary>Wears the item, or offers it when it is not owned.</summary>
    public void Use(UserClothItemData item, Action? done)
    {
        if (item.isUse)
            GameUtils.ToastTips("已使用" + item.name, 1.5f);
        else if (CheckCanUse(item))
        {
            Report(Statistic.SkinAction.Worn, item);
            UserClothMgr.Instance.UseId(
                item.id,
                item.type,
                () =>
                {
                    done?.Invoke();
                    Statistic.SkinWorn(item.type, item.id);
                }
            );
        }
        else if (CheckCanBuy(item))
        {
            Report(Statistic.SkinAction.Offered, item);
            OpenBuyWindow(item);
        }
    }

    public void PayRenew(UserClothItemData item)
    {
        Report(Statistic.SkinAction.Renewed, item);
        if (CheckCanBuy(item))
            OpenBuyWindow(item);
    }

    /// <summary>Closes every window and opens the skin shop, on the given item if there is one.</summary>
    public void OpenWindow(UserClothItemData? item = null)
    {
        App.WindowManager.RealCloseAll();
        App.WindowManager.Open(NewSkinWindow.MainWindow, [item]);
    }

    public void OpenBuyWindow(UserClothItemData item) => App.WindowManager.Open(NewSkinWindow.BuyWindow, item);

    internal void Report(Statistic.SkinAction action, ClothData item) =>
        Statistic.Skin(action, GetStatisticTypeByClothType(item.type), item.id);

    // ---- hints ----

    /// <summary>The hints show only to players in a skin test group.</summary>
    public bool CheckTips() => PlayerInfoMgr.Instance.loginData.userInfo.skinAbGroup != -1;

    /// <summary>The tip can show only at the second entry of the lobby.</summary>
    public void ShowHallTips(bool flag)
    {
        hallSceneCnt++;
        Hall?.ShowNewSkinTips(flag && hallSceneCnt == 2 && CheckTips());
    }

    public void ShowRoomTips(bool flag)
    {
        if (CheckTips() && !Visits.Current.IsGuest)
            TableNow.Overlay?.newskinTips.Show(flag);
    }

    /// <summary>The keys of the shop's two windows. The first is the class <see cref="Economy.NewSkinWindow"/>.</summary>
    public static class NewSkinWindow
    {
        public const string MainWindow = "NewSkinWindow",
            BuyWindow = "NewSkinBuyWindow";
    }
}
