namespace Lumora.Client.Economy;

/// <summary>Explains a merge of two accounts and starts it. Its arguments are the id and the name of the account that stays.</summary>
public sealed class CombineInfoWindow : BaseWindow
{
    const string ChosenTab = "btn_02",
        OtherTab = "btn_01";

    public Text tipsTxt = null!,
        ruleTxt = null!;
    public SceneObject[] tabGroups = null!;
    public Image[] tabImgs = null!;
    public Text[] tabTxts = null!;

    int curTab;

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (data is [long uid, string name])
        {
            var own = GameContext.Uid;
            var target = $"微信小程序账号(ID:{uid},昵称:{Text.Literal(name)})";
            tipsTxt.Value =
                $"当前翠岭APP账号(ID:{own})与翠岭{target}不同,合并后两个账号的{Highlighted("游戏资产将全部保留,")}"
                + $"并可同时享有翠岭APP和翠岭微信小程序双重福利!合并后{Highlighted($"自动保留{target},")}并删除APP账号(ID:{own})。";
            ruleTxt.Value =
                $"账号合并后,以下备注{Highlighted("“保留”")}的资产，将合并保留至{Highlighted($"{target}，")}"
                + $"{Highlighted("“不保留”")}的内容将遗弃";
        }
        OnTab(curTab);
    }

    void OnTab(int index)
    {
        curTab = index;
        for (var i = 0; i < tabGroups.Length; i++)
        {
            tabGroups[i].SetActive(i == index);
            tabImgs[i].Sprite = i == index ? ChosenTab : OtherTab;
            tabTxts[i].Colour = OfTab(i == index);
        }
    }

    /// <summary>The merge itself is confirmed outside the app.</summary>
    void OnStartCombine()
    {
        GameUtils.ToastTips("开始绑定");
        CombineMgr.IsCombining = true;
    }
}
