namespace Lumora.Client.Economy;

/// <summary>What the player has been given, one thing or several. Taking it goes on with what it was missing for.</summary>
public sealed class RewardWindow : BaseWindow
{
    public Text desc = null!;
    public Transform ItemContent = null!;
    public Template PrefabItem = null!;

    bool isQuickStart;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        List<RewardInfo> rewards = [];
        if (datas is [RewardInfo one, ..])
            rewards = [one];
        else if (datas is [List<RewardInfo> list, ..])
            rewards = list;
        else
            Args(datas).LogMismatch(0, typeof(RewardInfo), typeof(List<RewardInfo>));
        while (ItemContent.ChildCount > 0)
            ItemContent.Child(0).Object.DestroyNow();
        foreach (var reward in rewards)
            PrefabItem.Instantiate<RewardItem>(ItemContent).UpdateData(reward);
        isQuickStart = rewards is [{ desc: RewardInfo.QuickStart }, ..];
        Tell(!isQuickStart && rewards is [{ itemType: not RewardType.Cloth } single] ? single.desc : NextRoom());
        App.AudioManager.PlaySound(AudioPath.GongxihuodeNew);
    }

    void Tell(string words)
    {
        desc.Value = words;
        desc.Object.SetActive(words != "");
    }

    /// <summary>After a round the coins may open another level of rooms than the last.</summary>
    static string NextRoom()
    {
        var session = PlayerInfoMgr.Instance;
        return
            QuickStartNewMgr.Instance.enterType is GoldEnterType.NextRound or GoldEnterType.ChangeDesk
            && session.GetCanPlayServerConfig() is { } next
            && next.serverId != session.curServerConfigInfo?.serverId
            ? $"即将前往{GameUtils.GetLevelName(next.level)}进行对局"
            : "";
    }

    /// <summary>A gift is taken, not tapped away.</summary>
    public override void OnCloseBkg() { }

    void OnClaim()
    {
        App.AlmsMgr.CheckAlmsCloseFunc();
        if (isQuickStart)
        {
            QuickStartNewMgr.Instance.BuyGoldCallBack();
            App.MessageCenter.Dispatch(EventConst.BuyGoldCallBack);
        }
        App.WindowManager.CloseWindow(this);
        if (App.PopWindowManager.CanOpenActivity())
            App.PopWindowManager.UpdateActivity();
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        App.AlmsMgr.SetAlmsCloseFunc(null);
    }
}
