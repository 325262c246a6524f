namespace Lumora.Client.Economy;

/// <summary>A badge for other screens: the player's noble rank and the multiplier of one privilege.</summary>
public sealed class NoblePrivilegeTitle : BaseBehaviour
{
    public SceneObject content = null!;
    public Image vipIcon = null!;
    public Text? desc;
    public NoblePrivilegeID privilegeID = NoblePrivilegeID.NONE;

    /// <summary>When false it stays hidden until the rank is next updated.</summary>
    public bool setOnLoad = true;

    public void HideVip() => content.SetActive(false);

    public void SetVip()
    {
        var level = NobleModel.GetCurLevel();
        content.SetActive(level >= 0);
        DisplayUtils.SetSpriteName(NobleModel.Current.GetNobleImgNameByLevel(level), vipIcon);
        desc?.Value = $"购买倍数: {NobleModel.GetPrivilegeMulti(privilegeID)}";
    }

    protected override void OnCreate()
    {
        HideVip();
        if (setOnLoad)
            SetVip();
        Listen(EventConst.NOBLE_DATA_UPDATE, OnUpdateVipTitle);
    }

    void OnUpdateVipTitle(object? obj) => SetVip();
}
