/*
 * Opens a card for one player, places it beside that player's seat and fills it from sources that
 * may answer later: the emotion list, the balance and the player's name. Open sets scoreUid and
 * the burst switch first, since the later steps and the cells read them. PlaceBeside shrinks the
 * card to almost nothing, and InitInfo lets it grow once the name is there, so the first has to
 * run before the second. The cells read isFive and ZuanshiNum from here and lower the balance
 * themselves when they throw.
 */
using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The player card beside a portrait at the table: emotions to throw, and buttons for the profile and the wardrobe.</summary>
public sealed class ChatInterEmoWindow : BaseWindow
{
    const string FiveKey = "chatInteractionFiveSel";

    /// <summary>While the login's price type is this one, emotions cost nothing.</summary>
    const int FreeConsumeType = 99;
    const int NameWidth = 10;
    const float GrowTime = 0.2f,
        ScreenMargin = 8;

    /// <summary>What the shop shows, and from where it was opened: see <see cref="GameUtils.OpenShop(int, int)"/>.</summary>
    const int PremiumCurrency = 1,
        FromEmotions = 1;

    public Transform Group = null!,
        ComList = null!;
    public Template cellTemplate = null!;
    public Text nickTxt = null!,
        ZuanshiNumLab = null!;
    public SceneObject g1 = null!,
        g2 = null!,
        fiveSelImg = null!,
        addZuanshiBtn = null!,
        skinBtn = null!,
        ownerBtn = null!;

    readonly List<ChatInterEmoItemRender> cells = [];

    public long scoreUid { get; private set; }
    public bool isFive { get; private set; }

    /// <summary>The player's diamonds, credits included.</summary>
    internal long ZuanshiNum { get; set; }

    public static bool IsFreePeriod => Login.sw.emConsumeType == FreeConsumeType;

    static LoginData Login => PlayerInfoMgr.Instance.loginData;
    bool isSelf => scoreUid == GameContext.Uid;
    /// <summary>
    /// Created on first use and then kept, so Close cancels the same request that GetUserInfo sent.
    /// </summary>
    ScoreInfoRequest Request => field ??= new(this, OnScoreInfo);

    public override void Open(object?[] data)
    {
        base.Open(data);
        Statistic.ChatInterEmoShow();
        maskBg?.Alpha = 0;
        scoreUid = Args(data).Optional<long>(0, GameContext.Uid);
        PlaceBeside(Args(data).Optional(1, Direction.Unknown));
        ownerBtn.SetActive(RoomHandOver.IsOffered(scoreUid));
        skinBtn.SetActive(isSelf && !Visits.Current.IsGuest); // his clothes are at home
        addZuanshiBtn.SetActive(!IsFreePeriod);
        // Restores the player's last choice; anything but "1", such as nothing stored yet, means
        // single throws. It runs before the emotions are asked for, because new cells take their
        // price from isFive.
        SetFive(GameUtils.GetLocalStorage(FiveKey) == "1");
        ConfigCenter.Instance.GetConfigByName(ConfigConst.InteractEmotionNewConfig, ShowEmotions);
        ShowBalance();
        // Listens before asking, so that the answer finds its handler. Until then the card shows
        // the balance already known from the login.
        ListenOnce(HttpMsg.HttpGetMyInfo, OnUpdateInfo);
        MahjongHttpCmd.GetMyInfo();
        Report(Statistic.PlayerCard.Shown);
        GetUserInfo();
    }

    public override void Close(object?[] data)
    {
        // A late answer must not fill a card that has been closed.
        Request.Cancel();
        base.Close(data);
    }

    void PlaceBeside(Direction direction)
    {
        // Without a portrait for this direction the card keeps its place and its full size.
        if (Overlay?.seats.At(direction)?.Transform is not { } avatar)
            return;
        var side = ChatBubbleNode.SideOf(direction);
        var top = direction == Direction.Top;
        // The pivot is the point that touches the portrait, and the card grows out of it: sideways
        // away from the portrait, and at the top seat downwards from the portrait's upper edge.
        Group.Pivot = new(side > 0 ? 0 : 1, top ? 1 : 0.5f);
        var at = Transform.ToLocal(avatar.Position) + new Vector3(side * avatar.Width / 2, top ? avatar.Height / 2 : 0, 0);
        // The highest pivot position that keeps the card's upper edge 8 below the top of the
        // window. With a window 720 high and a card 400 high, a centred pivot may reach 360 - 8 -
        // 200 = 152, and a pivot at the top 352.
        var highest = Transform.Height / 2 - ScreenMargin - (1 - Group.Pivot.Y) * Group.Height;
        Group.LocalPosition = new(at.X, Math.Min(at.Y, highest), 0);
        Group.LocalScale = new(0.001f, 0.001f, 1); // until the player's name is known
    }

    void ShowEmotions(string config)
    {
        // The configuration may arrive after the window is gone, or when the cells already exist,
        // which would then be doubled.
        if (!this.IsAlive() || cells.Count > 0)
            return;
        foreach (var emotion in ChatInterEmoData.Offered(config, App.HyManager.GetIsHy()))
        {
            cells.Add(cellTemplate.Instantiate<ChatInterEmoItemRender>(ComList));
            cells[^1].DataChanged(this, emotion);
        }
    }

    // ---- the player ----

    void GetUserInfo()
    {
        // A player who has joined the room is known at once; for others the server is asked. Both
        // ways end in InitInfo, which makes the card visible.
        if (Model?.homeInfo?.JoinPlayerMap.GetValueOrDefault(scoreUid) is { } player)
            InitInfo(player.Nickname, player.Sex);
        else
            Request.Send(scoreUid);
    }

    void OnScoreInfo(ScoreInfoResultData score)
    {
        PlayerInfoMgr.Instance.ScoreData = score;
        InitInfo(score.userInfo!.nickname, score.userInfo.gender);
    }

    void InitInfo(string nickname, int sex)
    {
        nickTxt.Value = nickname;
        // For the local player the login's own record decides, not the value passed in.
        var male = (isSelf ? Login.userInfo.gender : sex) == UserInfo.Male;
        g1.SetActive(male);
        g2.SetActive(!male);
        AddSequence(Stage.Tweens.Play(Tween.Scale(Group, 1, GrowTime).With(Eases.OutQuad)));
    }

    // ---- diamonds ----

    void ShowBalance()
    {
        // Overwrites the copy that the cells check and lower, so the login's record has to be up
        // to date before this is called.
        ZuanshiNum = Login.userInfo.GetTotalDiamonds();
        ZuanshiNumLab.Value = App.StringUtils.ConvertToChineseUnit(ZuanshiNum);
    }

    void OnUpdateInfo(object? body)
    {
        var answer = Json.Parse(body);
        // An answer without a code counts as failed. Records missing from a good answer keep their
        // old values, and the balance is shown again in either case.
        if (answer.Int("code", -1) == 0 && answer.Get("data") is { } data)
        {
            Take("userInfo", Login.userInfo.SetUserInfoFromServerData);
            Take("profileInfo", Login.profileInfo.SetUserInfoFromServerData);
            Take("chargeInfo", Login.chargeInfo.SetUserInfoFromServerData);
            Take("hyInfo", Login.hyInfo.SetUserInfoFromServerData);

            void Take(string key, Action<JsonNode?> update)
            {
                if (data.Get(key) is { } record)
                    update(record);
            }
        }
        ShowBalance();
    }

    // ---- buttons ----

    void OnFiveBtn()
    {
        Statistic.PlayerCardFiveTimes();
        SetFive(!isFive);
    }

    void SetFive(bool on)
    {
        isFive = on;
        fiveSelImg.SetActive(on);
        GameUtils.SetLocalStorage(FiveKey, on ? "1" : "0");
        // The price and the tag depend on isFive, so it has to be set before the cells are
        // redrawn.
        cells.ForEach(cell => cell.UpdateJiage());
    }

    void OnInfoBtn()
    {
        Statistic.PlayerCardProfile();
        App.RoleInfoManager.OpenRoleInfo(scoreUid, RoleInfoScene.None);
        App.WindowManager.CloseWindow(this);
        Report(Statistic.PlayerCard.Profile);
    }

    void OnSkinBtn()
    {
        App.RoleInfoManager.OpenSkinInfo();
        App.WindowManager.CloseWindow(this);
        Report(Statistic.PlayerCard.Skins);
    }

    /// <summary>
    /// Unlike the profile and wardrobe buttons, this one leaves the card open.
    /// </summary>
    void OnAddZuanshiBtn()
    {
        Statistic.PlayerCardDiamonds();
        GameUtils.OpenShop(PremiumCurrency, FromEmotions);
    }

    void OnSetOwner()
    {
        RoomHandOver.Ask(scoreUid);
        App.WindowManager.CloseWindow(this);
    }

    /// <summary>The owner sends the player out of the room. The card has no button for it.</summary>
    [CalledByPatches]
    public void OnKick()
    {
        if (Model is not { homeInfo: { } room } table || room.OwnerUid != GameContext.Uid)
            return;
        // Copied because the answer to the question below comes after this card has been closed.
        var uid = scoreUid;
        // An empty nickname in the partner record counts as missing, so the player record is tried
        // next. If that has none either, the message leaves out the name and its brackets.
        var nickname = table.GetPartnerInfo(uid)?.Nickname is { Length: > 0 } seated ? seated : table.GetPlayerInfoByUid(uid)?.Nickname;
        var name = string.IsNullOrEmpty(nickname) ? "" : $"[{Text.Literal(App.StringUtils.NameReplace(nickname, NameWidth))}]";
        if (uid == room.OwnerUid)
        {
            GameUtils.ToastTips($"玩家{name}是房主，无法将他踢出房间");
            return;
        }
        GameUtils.ShowSmallPop(PopUpType.NORMAL, $"是否把玩家{name}踢出房间？", sureCallBack: () => MahjongSocketCmd.ReqKick(uid));
        App.WindowManager.CloseWindow(this);
    }

    void Report(Statistic.PlayerCard action) => Statistic.PlayerCardClick(action, isSelf);
}
