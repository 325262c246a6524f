/*
 * Shows a button while the local hand is ready, and plays a sweep of light when it becomes so.
 * UpdateTingTipsBtn is the entry: it decides on the button from the model's record and
 * lastTingInfo, places it, and then asks for the configuration, whose callback leads through
 * CheckSweep to Sweep. The table model's IsPutDown and ShowTingEffected carry over between calls
 * and limit how often the sweep plays. The button itself opens or closes the panel of waiting
 * tiles.
 */
using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The ready-hand button, and the sweep of light along a hand that has just become ready.</summary>
public partial class GameUIView
{
    /// <summary>The local player's hand lies open.</summary>
    public SceneObject MingPaiIcon = null!;

    /// <summary>
    /// WordTime must not be less than SweepTime, because their difference is the pause at the end
    /// of the sweep.
    /// </summary>
    const float ButtonHeight = -180,
        ButtonInset = 36,
        BesideCounter = 64,
        RoomyExtraHeight = 200,
        NarrowDrop = 44,
        TilePitch = 98,
        HandStart = -686,
        HandHeight = -270,
        SweepTime = 1,
        WordTime = 1.2f;
    /// <summary>
    /// The number of tiles for which the sweep is drawn at full width and without an offset.
    /// </summary>
    const int FullHand = 13;

    public SceneObject? Ting;
    public SceneObject TingDengPaoImg = null!;
    public Figure TingEffect = null!,
        TingSweep = null!,
        TingWord = null!;
    public SceneObject TingParticle = null!;

    /// <summary>The last ready-hand record.</summary>
    [SetByCode]
    public Bean_Desk_HandCardTingInfo? lastTingInfo;

    /// <summary>Which path last refreshed the button.</summary>
    [SetByCode]
    public string tingScene = "";

    /// <summary>
    /// Counts the refreshes, for the debug text alone.
    /// </summary>
    int tingIndex;
    /// <summary>
    /// Kept so that a new sweep can stop one that is still running.
    /// </summary>
    Sequence? TingParticleSequence;

    /// <summary>
    /// The hand counts as ready if either map has an entry under key 0; entries under other keys do
    /// not light the button.
    /// </summary>
    static bool Waits(Bean_Desk_HandCardTingInfo? ting) =>
        ting != null && (ting.TingAllInfoMap.ContainsKey(0) || ting.TingListMap.ContainsKey(0));

    /// <param name="end">The round is over.</param>
    /// <param name="showEffect">The hand has just changed.</param>
    public void UpdateTingTipsBtn(bool end, bool showEffect)
    {
        if (Ting == null)
            return;
        // Either record is enough, so lastTingInfo can keep the button up while the model's has no
        // entry 0.
        var waits = Waits(Model?.handCardTingInfo) || Waits(lastTingInfo);
        // Read before SetActive, since the change from hidden to shown starts the glow, and the
        // opposite change is reported below.
        var before = Ting.ActiveSelf;
        var shown = waits && !end && !IsLevel;
        Ting.SetActive(shown);
        PlaceTingButton();
        tingIndex++;
        // Reports on the debug panel that the button went away in mid-round, with the refresh
        // number and the path that caused it.
        if (before && !shown && !end && View?.gameDebugView is { } panel)
            panel.testTingText.Value = $"[{tingIndex}{tingScene}]！听牌按钮消失了！";
        if (!shown)
        {
            // Forgotten with the button, so that an old record cannot bring it back at the next
            // refresh.
            lastTingInfo = null;
            TingEffect.Object.SetActive(false);
        }
        else if (!before)
            LightUp();
        // The view may be gone when the callback runs, hence the test. The flags are those of this
        // call, while the model is read anew in CheckSweep.
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.AppFunction,
            text =>
            {
                if (this.IsAlive())
                    CheckSweep(Json.Parse(text).FirstItem("data"), end, waits, showEffect);
            }
        );
        // Whoever has won or is broke loses the switch and its tick. For the others the tick stays
        // as it is.
        AutoCheckBg.SetActive(!HasFinished);
        if (HasFinished)
            AutoCheckGou.SetActive(false);
    }

    void LightUp()
    {
        // The still image gives way to the figure, which plays the first clip and then goes on to
        // the queued one.
        TingDengPaoImg.SetActive(false);
        TingEffect.Object.SetActive(true);
        TingEffect.Play("tsdp01");
        TingEffect.Queue("tsdp02");
    }

    /// <summary>Plays the light sweep if the hand meets the server's minimum value and frequency limit.</summary>
    void CheckSweep(JsonNode? rules, bool end, bool waits, bool showEffect)
    {
        // 0 turns the sweep off. 2 clears the mark of an earlier sweep, so it can play again; with
        // other values the mark holds until it is cleared elsewhere.
        var kind = rules.Int("huEffect");
        if (kind == 0 || Model is not { } table)
            return;
        if (kind == 2)
            table.ShowTingEffected = false;
        // 0 while the model has no hand for the local player.
        var tiles = table.handCardMap?.GetValueOrDefault(GameContext.Uid)?.HandCardMap.Count ?? 0;
        if (
            showEffect
            && waits
            && !end
            && table is { IsPutDown: true, ShowTingEffected: false }
            && !(View?.scmjHuCardView?.FrontHuPaiNum() > 0)
            && !GameUtils.IsCrazyMj()
            && tiles >= rules.Int("handNumbers")
            && BestMulti(table.handCardTingInfo) >= rules.Int("cardNumbers")
        )
        {
            // Set before playing, so that the next check finds the sweep done.
            table.ShowTingEffected = true;
            Sweep(tiles);
        }
        // Used up even if a condition above held the sweep back, so a later refresh does not play
        // it for the same move. A hand that is not ready leaves the flag set.
        if (waits)
            table.IsPutDown = false;
    }

    /// <summary>
    /// The highest multiple in both maps, under whatever key: a MaxMulti of 4 beside waits of 2 and
    /// 6 gives 6. Without a record or entries it is 0.
    /// </summary>
    static int BestMulti(Bean_Desk_HandCardTingInfo? ting) =>
        ting == null
            ? 0
            : ting
                .TingAllInfoMap.Values.Select(all => all.MaxMulti)
                .Concat(ting.TingListMap.Values.SelectMany(waits => waits.BeanCardTingInfo).Select(wait => wait.Multi))
                .DefaultIfEmpty()
                .Max();

    void Sweep(int tiles)
    {
        Begin(TingWord, "animation");
        Begin(TingSweep, "ting");
        // The light is shortened to the hand, and moved left by half the lost width so that its
        // left end stays in place. For 10 tiles the scale is 10 / 13 = 0.7692 and the offset (10 -
        // 13) * 98 / 2 = -147.
        TingSweep.Transform.LocalScale = new(MathF.Round(tiles / (float)FullHand, 4), 1, 1);
        App.DisplayUtils.SetLocalPosX(TingSweep.Transform, (tiles - FullHand) * TilePitch / 2);
        var spark = TingParticle.Transform;
        TingParticle.SetActive(true);
        // Back to the left end, as the last sweep left it at the right one. With 10 tiles it
        // travels from -686 to 10 * 98 - 686 = 294.
        spark.LocalPosition = new(HandStart, HandHeight, 0);
        // Otherwise the callbacks of a running sweep would hide the lights that have just been
        // started.
        TingParticleSequence?.Kill();
        // The spark travels for 1 second and is hidden; 0.2 seconds later, at WordTime, the light
        // and the word go too.
        TingParticleSequence = Stage
            .Tweens.Sequence()
            .Append(Tween.MoveLocalX(spark, tiles * TilePitch + HandStart, SweepTime))
            .AppendCallback(() => TingParticle.SetActive(false))
            .AppendInterval(WordTime - SweepTime)
            .AppendCallback(() =>
            {
                TingSweep.Object.SetActive(false);
                TingWord.Object.SetActive(false);
            });
        AddSequence(TingParticleSequence);

        static void Begin(Figure light, string clip)
        {
            // The end of the last sweep left the object inactive, so it is activated before its
            // clip plays.
            light.Object.SetActive(true);
            light.Play(clip);
        }
    }

    /// <summary>Opens the panel of waiting tiles, or closes it.</summary>
    void OnShowTingTips()
    {
        // A tile that is being dragged goes back to the hand before the panel changes.
        TouchItem();
        Statistic.ClickTingBtn("1");
        // Closing works in every mode; opening is limited to friend rooms and coin matches.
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
        matchTask.ShowClose();
        Log.Debug("关闭听牌界面8");
    }

    /// <summary>Above the right end of the hand, clear of a raised tile and its advice mark.</summary>
    void PlaceTingButton()
    {
        if (Ting == null)
            return;
        var screen = App.DeviceManager;
        // Height beyond the design's; negative on a shorter screen, which raises the button
        // instead of lowering it.
        var extra = screen.GetScreenHeight() - GlobalConst.DesignScreenHeight;
        var lift =
            screen.GetIsLongDevice() && screen.GetRunningPlatform() == RunningPlatform.Ios ? BaseHandView.ExtraHeightForLongDevice : 0;
        // The button sinks by half the extra height, at most 44: an extra of 60 lowers it by 30,
        // one of 100 by 44.
        var height = ButtonHeight + lift - MathF.Min(extra / 2, NarrowDrop);
        // Only a tall screen has room between the tile counter's button and the mark.
        var aside = extra < RoomyExtraHeight ? BesideCounter : 0;
        // The same distance goes to the left and up. Without lift, an extra of 100 gives x = -36 -
        // 64 = -100 and y = -180 - 44 + 64 = -160; from 200 on it is x = -36 and y = -224.
        Ting.Transform.AnchoredPosition = Ting.Transform.AnchoredPosition with { X = -ButtonInset - aside };
        App.DisplayUtils.SetLocalPosY(Ting.Transform, height + aside);
    }
}
