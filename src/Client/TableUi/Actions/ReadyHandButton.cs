using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The button that shows which tiles win, while the local player's hand is ready.</summary>
public sealed class ReadyHandButton : OverlayElement
{
    /// <summary>The button's place: its height, and how far it stands from the screen's right edge.</summary>
    const float ButtonHeight = -180,
        ButtonInset = 36;

    /// <summary>How far it moves left and up beside the tile counter's button, unless the screen is that much higher than the design.</summary>
    const float BesideCounter = 64,
        RoomyExtraHeight = 200;

    /// <summary>How far at most it moves down on a higher screen.</summary>
    const float NarrowDrop = 44;

    public SceneObject Ting = null!,
        TingDengPaoImg = null!;
    public Figure TingEffect = null!;

    /// <summary>The last ready-hand record.</summary>
    [SetByCode]
    public Bean_Desk_HandCardTingInfo? lastTingInfo;

    /// <summary>Which path last refreshed the button.</summary>
    [SetByCode]
    public string tingScene = "";

    int tingIndex;

    static bool Waits(Bean_Desk_HandCardTingInfo? ting) =>
        ting != null && (ting.TingAllInfoMap.ContainsKey(0) || ting.TingListMap.ContainsKey(0));

    /// <param name="end">The round is over.</param>
    /// <param name="showEffect">The hand has just changed.</param>
    public void UpdateTingTipsBtn(bool end, bool showEffect)
    {
        var waits = Waits(Model?.handCardTingInfo) || Waits(lastTingInfo);
        var before = Ting.ActiveSelf;
        var shown = waits && !end && !IsLevel;
        Ting.SetActive(shown);
        FitScreen();
        tingIndex++;
        if (before && !shown && !end && View?.gameDebugView is { } panel)
            panel.testTingText.Value = $"[{tingIndex}{tingScene}]！听牌按钮消失了！";
        if (!shown)
        {
            lastTingInfo = null;
            TingEffect.Object.SetActive(false);
        }
        else if (!before)
            LightUp();
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.AppFunction,
            text =>
            {
                if (this.IsAlive())
                    Overlay.readyHandSweep.CheckSweep(Json.Parse(text).FirstItem("data"), end, waits, showEffect);
            }
        );
        Overlay.autoPlay.UpdateSwitch();
    }

    void LightUp()
    {
        TingDengPaoImg.SetActive(false);
        TingEffect.Object.SetActive(true);
        TingEffect.Play("tsdp01");
        TingEffect.Queue("tsdp02");
    }

    /// <summary>Opens the panel of waiting tiles, or closes it.</summary>
    void OnShowTingTips()
    {
        GameUIView.TouchItem();
        Statistic.ReadyHandAdvice();
        if (App.ViewManager.IsShow(ViewConst.CardTing))
        {
            App.ViewManager.Close(ViewConst.CardTing);
            Log.Debug("关闭听牌界面5");
        }
        else if (IsFriendRoom || IsCoinMatch)
        {
            Log.Debug("显示听牌界面4");
            App.ViewManager.Open(ViewConst.CardTing, 0);
        }
    }

    /// <summary>A tap on the panel of waiting tiles puts it away.</summary>
    public void HideCardTing()
    {
        App.ViewManager.Close(ViewConst.CardTing);
        Overlay.matchTask.ShowClose();
        Log.Debug("关闭听牌界面8");
    }

    /// <summary>Above the right end of the hand, clear of a raised tile and its advice mark.</summary>
    public override void FitScreen()
    {
        var screen = App.DeviceManager;
        var extra = screen.GetScreenHeight() - GlobalConst.DesignScreenHeight;
        var lift =
            screen.GetIsLongDevice() && screen.GetRunningPlatform() == RunningPlatform.Ios ? BaseHandView.ExtraHeightForLongDevice : 0;
        var height = ButtonHeight + lift - MathF.Min(extra / 2, NarrowDrop);
        // Only a tall screen has room between the tile counter's button and the mark.
        var aside = extra < RoomyExtraHeight ? BesideCounter : 0;
        Ting.Transform.AnchoredPosition = Ting.Transform.AnchoredPosition with { X = -ButtonInset - aside };
        App.DisplayUtils.SetLocalPosY(Ting.Transform, height + aside);
    }
}
