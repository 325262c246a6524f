using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>Four guides that each point once at an option of the form.</summary>
public sealed partial class CreateFriendRoomWindow
{
    internal const string FengDingSeen = "ShowFengDingGuide",
        FanCombSeen = "ShowFanCombGuide";

    public SceneObject Guide_HorseDifen = null!,
        Guide_FengDing = null!,
        Guide_FanComb = null!,
        Guide_FlowerScore = null!;

    bool isFlowerScoreGuideShow;

    SceneObject? OpenGuide =>
        new[] { Guide_HorseDifen, Guide_FengDing, Guide_FanComb, Guide_FlowerScore }.FirstOrDefault(g => g.ActiveSelf);

    /// <summary>The flower-score guide is only for players who knew the game before that option.</summary>
    void DecideFlowerScoreGuide()
    {
        if (
            !App.LocalStorage.GetBool(LocalStorageKey.GuideFlowerScore)
            && PlayerInfoMgr.Instance.IsPlayHasPlayedCertainTypeBefore(GameType.TypeHuiZhouZhuangBuHua, (int)HomeType.FriendGame)
        )
            isFlowerScoreGuideShow = true;
        App.LocalStorage.SetBool(LocalStorageKey.GuideFlowerScore, true);
    }

    /// <summary>Shows the next guide that is due; after the last the form is at its first row and scrolls again.</summary>
    void ShowGuideIfNeed()
    {
        if (OpenGuide != null)
            return;
        var (rows, storage) = (CreateRoomGuides.Instance, App.LocalStorage);
        var knowsChaoshan = leftGroup.GameType == GameType.TypeChaoShan && PlayerInfoMgr.Instance.hasPlayChaoShanNum > 0;
        if (rows.hasHorseDifen && !storage.GetBool(LocalStorageKey.GuideHorseDifen))
        {
            storage.SetBool(LocalStorageKey.GuideHorseDifen, true);
            ShowGuide(Guide_HorseDifen, rows.guideHorseDifenScrollLength);
        }
        else if (rows.hasMaxWinFen && knowsChaoshan && storage.GetString(FengDingSeen) == "")
        {
            storage.SetString(FengDingSeen, "1");
            ShowGuide(Guide_FengDing, rows.guideFengdingScrollLength);
        }
        else if (rows.hasFanComb && knowsChaoshan && storage.GetString(FanCombSeen) == "")
        {
            storage.SetString(FanCombSeen, "1");
            ShowGuide(Guide_FanComb, rows.guideFanCombScrollLength);
        }
        else if (isFlowerScoreGuideShow && leftGroup.GameType == GameType.TypeHuiZhouZhuangBuHua)
        {
            isFlowerScoreGuideShow = false;
            ShowGuide(Guide_FlowerScore, rows.guideFlowerScoreScrollLength);
        }
        else
        {
            contentRect.Vertical = true;
            scrollContent.AnchoredPosition = Vector2.Zero;
        }
    }

    /// <summary>Scrolls the option's row to a fixed depth in the view and lays the guide's opening over it.</summary>
    void ShowGuide(SceneObject guide, float scrollLength)
    {
        // A screen that is narrower than the design shows more of the form.
        var depth = App.DeviceManager.GetMatchWidthOrHeight() == 0 ? 458 : 333;
        contentRect.Vertical = false;
        contentRect.StopMovement();
        scrollContent.AnchoredPosition = new(0, Math.Max(0, -scrollLength - depth));
        guide.Transform.Position = guide.Transform.Position with { Y = scrollContent.ToWorld(new(0, scrollLength, 0)).Y };
        guide.SetActive(true);
    }

    void HideGuide()
    {
        OpenGuide?.SetActive(false);
        ShowGuideIfNeed();
    }
}
