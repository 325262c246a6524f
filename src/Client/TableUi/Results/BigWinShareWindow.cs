/*
 * Shows a won round's multiple, coins and tiles, and leads on to the round's result. Open fills
 * the labels and lays out the hand, and keeps the second argument as the step that OnClickClose
 * runs once the window has closed. Sharing waits for the QR picture, swaps the normal layout for
 * the share layout, captures the screen in a coroutine and swaps back. Playing on goes to
 * NextMatch and does not run the kept step.
 */
using System.Collections;
using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Shows off a big win before its result: the hand, multiple and coins, to be shared as a picture with the game's QR code.</summary>
public sealed class BigWinShareWindow : BaseWindow
{
    /// <summary>
    /// CreateCard multiplies places by this, so ShowCards can count in tile widths; KongLift is
    /// divided by it beforehand to come out as 22 again.
    /// </summary>
    public const float TileWidth = 68;
    const float KongLift = 22,
        SlideTime = 0.3f;

    /// <summary>How far the button to play on moves aside for the one that shares.</summary>
    const float BesideShare = 150;

    /// <summary>From where the hand slides into its place.</summary>
    static readonly Vector3 slidesFrom = new(-640, -50, 0);

    /// <summary>The pictures of the patterns' names. A pattern without one is not named.</summary>
    static readonly Dictionary<YakuType, string> titles = new()
    {
        [YakuType.SiGuiHu] = "hdp_sghp",
        [YakuType.PengHu] = "hdp_pph",
        [YakuType.HunYiShe] = "hdp_hys",
        [YakuType.QiXiaoDui] = "hdp_qidui",
        [YakuType.QingYiShe] = "hdp_qys",
        [YakuType.HunPeng] = "hdp_hunpeng",
        [YakuType.HaoHuaQiXiaoDui] = "hdp_hhqd",
        [YakuType.XiaoSanYuan] = "hdp_xsy",
        [YakuType.XiaoSiXi] = "hdp_xsx",
        [YakuType.QingPeng] = "hdp_qingpeng",
        [YakuType.HunYaoJiu] = "hdp_hyj",
        [YakuType.DaSanYuan] = "hdp_dsy",
        [YakuType.DaSiXi] = "hdp_dsx",
        [YakuType.ZiYiSe] = "hdp_zys",
        [YakuType.QingYaoJiu] = "hdp_qyj",
        [YakuType.ShuangHaoHuaQiXiaoDui] = "hdp_shuanghhqd",
        [YakuType.SanHaoHuaQiXiaoDui] = "hdp_shhqd",
        [YakuType.ShiBaLuoHan] = "hdp_sblh",
        [YakuType.TianHu] = "hdp_tianhu",
        [YakuType.DiHu] = "hdp_dihu",
        [YakuType.ShiSanYao] = "hdp_ssy",
    };

    public ArtNumber timesLabel = null!,
        coinLabel = null!;
    public Transform cardRoot = null!,
        cardImage = null!,
        shareBtn = null!,
        playAgainBtn = null!;
    public Image winImage = null!;
    public SceneObject shareUI = null!,
        ui = null!;
    public AsyncImage qrImg = null!;

    /// <summary>
    /// What follows when the player closes the window. Open sets it for a real round, and
    /// OnClickClose clears it; the sample leaves it alone.
    /// </summary>
    Action? closeAction;

    /// <summary>
    /// An empty or missing storage host falls back to the game server's address. The trailing slash
    /// is trimmed because the path brings its own.
    /// </summary>
    static string qrUrl =>
        (Stage.Current.Single<ClientSettings>().CloudStorageHost is { Length: > 0 } host ? host : App.GlobalData.httpSvr).TrimEnd('/')
        + "/share/app/appQrCode.png";

    /// <param name="datas">The round's end and what opens its result; anything else shows a sample.</param>
    public override void Open(object?[] datas)
    {
        base.Open(datas);
        UpdateShareBtn();
        Statistic.BigWinShown();
        qrImg.SetAsyncUrl(qrUrl);
        // Matches exactly two arguments with the round's end first. A second argument that is no
        // Action still matches, but then nothing follows on closing.
        if (datas is not [Push_Desk_RoundEndInfo end, var next])
        {
            UpdateTimesLabel(888);
            UpdateCoinLabel(1999999);
            ShowCards(
                [
                    [11, 12, 13],
                    [17, 17, 17, 17],
                ],
                [.. Enumerable.Range(21, 8)]
            );
            return;
        }
        closeAction = next as Action;
        // A player who is missing from the results gets an empty record, so the labels can still
        // be filled.
        var own = end.BeanDeskRoundItemInfo?.ResultList.FirstOrDefault(result => result.Uid == GameContext.Uid) ?? new();
        UpdateTimesLabel(own.FanNum);
        UpdateCoinLabel(own.ActualCoinIncome);
        ShowCardsByInfo();
        // Needs a winning tile and at least one pattern; with several patterns, the first key that
        // the list yields is named.
        if (own.WinCardInfo != null && own.YakuList.Count > 0)
            UpdateWinLabel((YakuType)own.YakuList.Keys.First());
    }

    /// <summary>
    /// The step is cleared before it runs, so a second close cannot open the result again. It runs
    /// after the base has closed this window.
    /// </summary>
    public override void OnClickClose()
    {
        Statistic.BigWinClosed();
        base.OnClickClose();
        var next = closeAction;
        closeAction = null;
        next?.Invoke();
    }

    void UpdateShareBtn()
    {
        // Both conditions must hold. Otherwise the share button is hidden and the other one moves
        // back to the middle, at X = 0.
        var shares = WeChatController.Instance.IsWeChatAppInstalled() && GameUtils.isShareOpen();
        shareBtn.Object.SetActive(shares);
        playAgainBtn.LocalPosition = playAgainBtn.LocalPosition with { X = shares ? BesideShare : 0 };
    }

    /// <summary>
    /// The scale steps down at the fourth and fifth digit: 999 keeps 1, 1000 gets 0.8 and 10000
    /// gets 0.65.
    /// </summary>
    void UpdateTimesLabel(int times)
    {
        timesLabel.SetText(times.ToString());
        // More digits have to be smaller.
        timesLabel.Transform.LocalScale = new(
            times < 1000 ? 1
            : times < 10_000 ? 0.8f
            : 0.65f
        );
    }

    void UpdateCoinLabel(long coin) => coinLabel.SetText("+" + App.StringUtils.ConvertToChineseUnit(coin));

    void UpdateWinLabel(YakuType type)
    {
        if (!titles.TryGetValue(type, out var title))
            return;
        winImage.Sprite = title;
        // Has to follow the sprite, as the size is taken from the picture just set.
        winImage.SetNativeSize();
    }

    /// <summary>
    /// Takes the tiles from the 3D table's front seat, not from the round's record, so that view
    /// must still hold the finished hand. With another view no tiles are drawn.
    /// </summary>
    void ShowCardsByInfo()
    {
        if (View is not GameView3D table)
            return;
        var melds = table
            .fuuroViewMap[Direction.Front]
            .FuuroList.Select(meld => meld.fuuroInfo!.CardList.Select(tile => tile.Cid).ToArray());
        ShowCards([.. melds], table.GetFrontHandViewAbility()?.winCards ?? []);
    }

    void ShowCards(IReadOnlyList<int[]> melds, IReadOnlyList<int> winCards)
    {
        App.DisplayUtils.RemoveAllChild(cardRoot);
        // All in tile widths. The row is centred.
        const float betweenMelds = 0.1f,
            besideWinningTile = 0.2f;
        // Half the row's width to the left of the centre. The sample has 2 melds and 8 tiles: (0.2
        // + 3.1 × 2 + 8) / 2 = 7.2, so the first tile's centre is at -6.7 and the last one's at
        // 6.7.
        var start = -(besideWinningTile + (3 + betweenMelds) * melds.Count + winCards.Count) / 2;
        foreach (var meld in melds)
        {
            // A fourth tile lies raised on the middle one, so a kong takes up three widths like
            // any other meld.
            for (var k = 0; k < meld.Length; k++)
                CreateCard(meld[k], k < 3 ? new(start + k + 0.5f, 0) : new(start + 1.5f, KongLift / TileWidth));
            start += 3 + betweenMelds;
        }
        // The last tile of the list stands apart as the winning one, so the order of winCards
        // matters.
        for (var i = 0; i < winCards.Count; i++)
            CreateCard(winCards[i], new(start + i + 0.5f + (i == winCards.Count - 1 ? besideWinningTile : 0), 0));
        cardImage.LocalPosition = slidesFrom;
        AddSequence(Stage.Tweens.Sequence().Append(Tween.MoveLocal(cardImage, Vector3.Zero, SlideTime).With(Eases.OutSine)));
    }

    void CreateCard(int cid, Vector2 place)
    {
        var tile = new SceneObject("Tile", cardRoot).AddComponent<Image>();
        tile.Sprite = ShowCardItem.FaceOf(cid);
        tile.Transform.Width = TileWidth;
        tile.Transform.Height = TileWidth * 1.5f;
        tile.Transform.LocalPosition = new(place * TileWidth, 0);
    }

    /// <summary>
    /// The capture starts in the callback of the QR picture, so that the code is there to be
    /// photographed. Until then the normal layout stays.
    /// </summary>
    void OnShare()
    {
        Statistic.BigWinShared();
        GameUtils.ToastTips("正在生成图片");
        qrImg.SetAsyncUrl(
            qrUrl,
            () =>
            {
                SetShareUIVisble(true);
                StartRoutine(ScreenShoot());
            }
        );
    }

    void SetShareUIVisble(bool isShow)
    {
        shareUI.SetActive(isShow);
        ui.SetActive(!isShow);
    }

    /// <summary>
    /// The toast is hidden first to keep it out of the picture. The share layout stays until
    /// ShareScreen is done and one more frame has passed.
    /// </summary>
    IEnumerator ScreenShoot()
    {
        GameUtils.HideTips();
        yield return ShareUtils.ShareScreen(Stage);
        yield return null;
        SetShareUIVisble(false);
    }

    /// <summary>
    /// Without a room, the tap is counted and nothing else happens.
    /// </summary>
    void OnPlayAgain()
    {
        Statistic.BigWinPlayAgain();
        if (Room is not { } room)
            return;
        Statistic.NextMatch(room);
        NextMatch.Start(GoldEnterType.NextRound, sameTable: true, newQuickStart: false);
    }
}
