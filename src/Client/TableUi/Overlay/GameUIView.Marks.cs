using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The wild-tile row and the counters beside the seats: red dragons, flowers, wins and passed wins.</summary>
public partial class GameUIView
{
    const float WildPitch = 50,
        HorseTip = 1500,
        Dim = 0.2f,
        Bright = 0.9f,
        PulseTime = 0.7f,
        TrailTime = 0.3f;
    const int RedDragon = 35,
        FirstFlower = 40;

    /// <summary>Games whose wild tiles are shown elsewhere, or by their own mark.</summary>
    static readonly GameType[] withoutWildRow =
    [
        GameType.TypeBaiDaJiHu,
        GameType.TypeHuiZhouZhuangGuiPai,
        GameType.TYPE_HONGZHONGXUELIU,
        GameType.TYPE_HONGZHONGXUELIU_BXP,
        GameType.TypeJiPingHu,
    ];

    /// <summary>Games without horse tiles.</summary>
    static readonly GameType[] withoutHorseTile =
    [
        GameType.TypeXueLiuChengHe,
        GameType.TypeXueZhanDaoDi,
        GameType.TYPE_CRAZYMJ,
        GameType.TYPE_CRAZYMJ_BUXIPAI,
        GameType.TYPE_HONGZHONGXUELIU,
        GameType.TYPE_HONGZHONGXUELIU_BXP,
        GameType.TypeHZTuiDaoHu,
    ];

    internal static GameType Game => (GameType)(Model?.homeInfo?.Category ?? 0);

    public ShowCardItem[] ghostCards = null!;

    /// <summary>Stands right of the wild tiles.</summary>
    public Transform ghostRightItem = null!;

    public ConsecutiveHuNumber guoHuNumber1 = null!;

    /// <summary>Glows at the edges of the screen while the player has let a win pass.</summary>
    public Image MaskImg = null!;

    /// <summary>The large sign of a tile laid aside.</summary>
    public ArtNumber hongzhong = null!;
    public SceneObject hua = null!;

    /// <summary>A burst, a shine, and the trail that runs from the sign to the seat.</summary>
    public Figure hzfd = null!,
        hzsx = null!,
        hzlz = null!;

    Sequence? maskSequence,
        tipSequence;

    // ---- wild tiles ----

    public void DisplayGhostCard(IReadOnlyList<int> cidList)
    {
        var shown = !withoutWildRow.Contains(Game);
        for (var i = 0; i < Math.Min(ghostCards.Length, cidList.Count); i++)
        {
            ghostCards[i].Object.SetActive(shown);
            if (shown)
                ghostCards[i].SetCardInfo(new() { Cid = cidList[i] });
        }
        UpdateGhostRightPos();
    }

    void HideGhostCards()
    {
        foreach (var tile in ghostCards)
            tile.Object.SetActive(false);
    }

    void UpdateGhostRightPos() =>
        App.DisplayUtils.SetLocalPosX(ghostRightItem, WildPitch * ghostCards.Count(tile => tile.Object.ActiveSelf));

    /// <summary>Lays out the horse tiles, which are turned up after the round.</summary>
    /// <param name="quietly">No hint and no sound: the table is being restored after a reload.</param>
    public void showKaimaCardEffect(bool quietly = false)
    {
        if (IsAmongFriends || View?.KaimaCard is not { ActiveSelf: false } horses || withoutHorseTile.Contains(Game))
            return;
        var twoPlayers = Game == GameType.TypeTwo;
        horses.SetActive(!twoPlayers);
        if (quietly)
            return;
        if (!twoPlayers && Model?.roundInfo is { } round && round.DealerUid != GameContext.Uid)
            GameUtils.PopHint("对局结束后四家买马", HorseTip, true);
        App.AudioManager.PlaySound("Audio/effect/sfx_game_playcards");
    }

    // ---- red dragons and flowers laid aside ----

    public void OnShowHongzhong(bool isNeedRdm)
    {
        if (Model is not { } table)
            return;
        foreach (var (uid, count) in (IEnumerable<KeyValuePair<long, int>>?)table.redDragonCountMap ?? [])
        {
            var seat = table.GetPlayerRelativeDirection(uid);
            if (Room?.category == (int)GameType.TypeHongZhong)
                ShowHongzhong(seat, count);
            else if (Room?.category == (int)GameType.TypeHuiZhouZhuangBuHua)
                ShowHua(seat, count);
            if (isNeedRdm && uid == GameContext.Uid && count > 0)
                PlayHongzhongTip(seat, count);
        }
        var passed = table.guoHuCountMap?.GetValueOrDefault(GameContext.Uid) ?? 0;
        if (passed > 0)
        {
            ShowGuohu(Direction.Front, passed);
            if (isNeedRdm)
                PlayGuohuTip(Direction.Front, passed);
        }
        else
            HideGuoHuMask();
    }

    public void ShowHongzhong(Direction direction, int totalNum)
    {
        if (totalNum is < 1 or > 4 || GetIconByDirection(direction) is not { } seat)
            return;
        seat.hongzhong.SetActive(true);
        seat.hongzhong_num.SetText($"中x{totalNum}");
    }

    public void ShowHua(Direction direction, int totalNum)
    {
        if (totalNum < 1 || GetIconByDirection(direction) is not { } seat)
            return;
        seat.hua.SetActive(true);
        seat.huaNum.Value = $"x{totalNum}";
    }

    /// <summary>In games where red dragons or flowers are set aside for points, shows each seat's count.</summary>
    public void ShowLaidAside(Direction seat, int cid, Bean_Card_HandCardLineInfo? hand)
    {
        if (!IsLaidAside(cid))
            return;
        if (seat == Direction.Front)
            PlayHongzhongTip(seat, 1);
        if (cid == RedDragon)
            ShowHongzhong(seat, hand?.RedDragonCnt ?? 0);
        else // a recording counts flowers in the field of the red dragons
            ShowHua(seat, (IsReplay ? hand?.RedDragonCnt : hand?.FlowerCount) ?? 0);
    }

    /// <summary>Whether the game being played counts a discard of this kind beside the seat.</summary>
    public static bool IsLaidAside(int cid) =>
        Room?.category == (int)GameType.TypeHongZhong
            ? cid == RedDragon
            : Room?.category == (int)GameType.TypeHuiZhouZhuangBuHua && cid >= FirstFlower;

    /// <summary>The marks for a discard of a replay.</summary>
    public void DoPutDown(Push_Desk_NewPutdownCardInfo push)
    {
        if (push.BeanCardRiverCardInfo is not { } tile || Model?.GetPlayerRelativeDirection(tile.Uid) is not { } seat)
            return;
        ShowLaidAside(seat, tile.Cid, push.BeanCardHandCardLineInfo);
        if (GameUtils.IsCrazyMjType(Room?.category ?? 0) && tile.Cid >= FirstFlower)
            View?.PlayActionTip(seat, ActionType.GhostKong, 0, 1);
    }

    public void HideAllHongzhong()
    {
        foreach (var seat in Seats)
            seat.HideMarks();
        HideTip();
    }

    /// <summary>Shows a large sign for the tile set aside, then a light trail to the seat's counter.</summary>
    public void PlayHongzhongTip(Direction direction, int num)
    {
        if (IsLevel || num < 1 || GetIconByDirection(direction) is not { } seat)
            return;
        HideTip();
        var flower = Room?.category == (int)GameType.TypeHuiZhouZhuangBuHua;
        var sign = flower ? hua.Transform : hongzhong.Transform;
        hongzhong.SetText($"红中+{num}");
        var (w, h) = (App.DeviceManager.GetScreenWidth(), App.DeviceManager.GetScreenHeight());
        var place = direction switch
        {
            Direction.Front => new(0, -h / 6, 0),
            Direction.Right => new(w / 4, h / 6, 0),
            Direction.Top => new(0, h / 3, 0),
            _ => new Vector3(-w / 4, h / 6, 0),
        };
        (sign.LocalPosition, sign.LocalScale) = (place, Vector3.One);
        sign.Object.SetActive(true);
        Flash(hzfd, place, 1.5f);
        var goal = (flower ? seat.hua : seat.hongzhong).Transform;
        tipSequence = Stage
            .Tweens.Sequence()
            .Append(Tween.Scale(sign, 2, 0.1f))
            .AppendInterval(1)
            .AppendCallback(() => Flash(hzsx, place, 1))
            .Append(Tween.Scale(sign, 1.8f, 0.05f))
            .AppendCallback(() => sign.Object.SetActive(false))
            .AppendInterval(0.15f)
            .AppendCallback(() => Flash(hzlz, place, 1))
            .Append(
                new Tween(
                    hzlz.Transform,
                    TrailTime,
                    () =>
                    {
                        // The counter's position is only known now.
                        var (from, to) = (hzlz.Transform.Position, goal.Position);
                        return p => hzlz.Transform.Position = Vector3.Lerp(from, to, p);
                    }
                )
            )
            .AppendCallback(() =>
            {
                hzlz.Object.SetActive(false);
                Flash(hzfd, Transform.ToLocal(goal.Position), 1);
            })
            .AppendInterval(hzfd.Length)
            .AppendCallback(HideTip);
        AddSequence(tipSequence);

        static void Flash(Figure light, Vector3 place, float scale)
        {
            light.Object.SetActive(true);
            (light.Transform.LocalPosition, light.Transform.LocalScale) = (place, new(scale, scale, 1));
            light.Play("animation");
        }
    }

    void HideTip()
    {
        tipSequence?.Kill();
        foreach (var sign in (SceneObject[])[hongzhong.Object, hua, hzfd.Object, hzsx.Object, hzlz.Object])
            sign.SetActive(false);
    }

    // ---- wins, and wins let pass ----

    /// <param name="direction">Always the local player's.</param>
    /// <param name="totalNum">How many.</param>
    public void ShowGuohu(Direction direction, int totalNum)
    {
        if (totalNum < 1)
            return;
        Log.Debug($"guohu: showguohu == {totalNum}");
        guoHuNumber1.Object.SetActive(true);
        guoHuNumber1.UpdateUI(totalNum);
        ShowGuoHuMask();
    }

    public void PlayGuohuTip(Direction direction, int num) => guoHuNumber1.Object.SetActive(false);

    void ShowGuoHuMask()
    {
        if (maskSequence is { IsActive: true })
            return;
        MaskImg.Object.SetActive(true);
        MaskImg.Alpha = Dim;
        maskSequence = Stage
            .Tweens.Sequence()
            .Append(Tween.Fade(MaskImg, Bright, PulseTime))
            .Append(Tween.Fade(MaskImg, Dim, PulseTime))
            .Loop();
        AddSequence(maskSequence);
    }

    public void HideGuoHuMask()
    {
        maskSequence?.Kill();
        maskSequence = null;
        MaskImg.Object.SetActive(false);
        MaskImg.Alpha = Dim;
    }

    /// <summary>How often in a row the seat has won.</summary>
    public void ShowHu(Direction direction, int totalNum)
    {
        if (totalNum < 1 || GetIconByDirection(direction) is not { } seat)
            return;
        seat.huNumber.Object.SetActive(true);
        seat.huNumber.UpdateUI(totalNum);
    }

    void HideAllHuNumber()
    {
        foreach (var number in (ConsecutiveHuNumber[])[guoHuNumber1, .. Seats.Select(seat => seat.huNumber)])
        {
            number.UpdateUI(0);
            number.Object.SetActive(false);
        }
    }
}
