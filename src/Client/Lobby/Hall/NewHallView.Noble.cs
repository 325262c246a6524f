using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The button of the noble rank.</summary>
public sealed partial class NewHallView
{
    public SceneObject NobleBtn = null!,
        NobleBtnRedPoint = null!;
    public Image nobleImg = null!;

    float nobleShift;

    static NobleModel Noble => UIModelManager.Instance.GetModel<NobleModel>();

    void InitNobleBtn()
    {
        PlaceNobleBtn();
        RedPointManager.Instance.SetRedPointNodeCallBack(
            RedPointConst.Noble,
            OnNobleRedPointUpdate,
            () => NobleBtnRedPoint.SetActive(RedPointManager.Instance.GetRedPointNum(RedPointConst.Noble) > 0)
        );
        UpdateNobleBtn();
    }

    /// <summary>Moves the button left on a long screen, and back when the window gets narrower.</summary>
    void PlaceNobleBtn()
    {
        const float LongScreenShift = 82;
        var device = App.DeviceManager;
        // Twice as long as high, in spite of rounding.
        var shift = device.GetScreenWidth() / device.GetScreenHeight() + 0.001f > 2 ? LongScreenShift : 0;
        NobleBtn.Transform.AnchoredPosition -= new Vector2(shift - nobleShift, 0);
        nobleShift = shift;
    }

    void OnNobleRedPointUpdate(RedPointNode node)
    {
        if (this.IsAlive())
            NobleBtnRedPoint.SetActive(node.pointNum > 0);
    }

    void OnNobleDataUpdate(object? body) => UpdateNobleBtn();

    void UpdateNobleBtn()
    {
        var ready = Noble.IsModelReady();
        Log.DebugWarning($"Noble Data is Ready: {ready}");
        NobleBtn.SetActive(ready);
        if (ready && Noble.GetNobleImgNameByLevel(Noble.GetCurrentLevel()) is { Length: > 0 } name)
            nobleImg.Sprite = name;
    }

    /// <summary>Runs every second: celebrates a new rank as soon as no window covers the lobby.</summary>
    void OpenNobleMainWindowAndDisplayLevelUpAnimationIfNeed()
    {
        if (Object.Active && BaseWindow.CurDisplayWindowCount == 0 && Noble.IsAnimationNeedDisplay)
            App.WindowManager.Open(WindowConst.GameNobleMainWindow, NobleFromType.None, true);
    }

    void OnNobleBtnClick()
    {
        if (Noble.IsModelReady())
            App.WindowManager.Open(WindowConst.GameNobleMainWindow, NobleFromType.IconClick);
    }
}
