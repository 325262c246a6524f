namespace Lumora.Client.Lobby;

/// <summary>The row of one coin round: game and room level, date, outcome, and a button for its score flow.</summary>
public sealed class HistoryRecordGoldComponentItem : BaseScrollerListRender
{
    /// <summary>Game with room level, date, and coins won or lost.</summary>
    public Text txt1 = null!,
        txt2 = null!,
        goldTxt = null!;
    public Image winImg = null!;
    public Image? bg,
        faceImg;

    /// <summary>The score-flow button.</summary>
    public SceneObject? btn1;
    public bool IsRoleInfo;

    long basePoint;

    GoldHistoryRecord recordData => (GoldHistoryRecord)data!;

    public override void DataChanged()
    {
        var coins = recordData.CostCoin;
        ShowRoom();
        // The server writes its text in its own time zone.
        txt2.Value =
            recordData.TimeStamp > 0
                ? App.DateUtils.GetFormatBySecond(recordData.TimeStamp / 1000, DateStyle.MonthDayAndMinute)
                : ShortDate(recordData.DataTime);
        var (mark, face) = Math.Sign(coins) switch
        {
            > 0 => ("pic_s", "pic_zs01"),
            0 => ("pic_p", "pic_zs03"),
            _ => ("pic_bai", "pic_zs02"),
        };
        winImg.Sprite = mark;
        faceImg?.Sprite = face;
        goldTxt.Value = App.StringUtils.Signed(coins);
        goldTxt.Colour = MeaningColours.OfAmount(coins);
        var opens = !IsRoleInfo || RoleHistoryRecordComponent.IsOwn;
        btn1?.SetActive(opens);
        if (IsRoleInfo)
            bg?.Sprite = opens ? "info_bg_07" : "info_bg_07_01";
    }

    /// <summary>A level that this client does not know is named like the first that costs something.</summary>
    public static string GetLevelName(int level) =>
        GameUtils.GetLevelName(level) is { Length: > 0 } known ? known : GameUtils.GetLevelName(1);

    /// <summary>From "2024-05-06 12:34:56" to "05/06  12:34"; anything else gives nothing.</summary>
    public static string ShortDate(string dateTime) =>
        dateTime.Split(' ') is [var date, var time, ..]
        && date.Split('-') is [_, var month, var day, ..]
        && time.Split(':') is [var hour, var minute, _, ..]
            ? $"{month}/{day}  {hour}:{minute}"
            : "";

    void ShowRoom()
    {
        var round = recordData;
        // Until the room is known, and for one that is gone, the row must not keep another round's room.
        (txt1.Value, basePoint) = (GameUtils.GetCategroyDes((GameType)round.GameKind), 0);
        var game = new CategoryInfo(round.GameKind, round.SubType);
        if (PlayerInfoMgr.Instance.getHomeConfig(game.subType) is { } known)
        {
            SetTxt0(known);
            return;
        }
        ConfigCenter.Instance.GetHomeConfigByCategory(
            ConfigConst.HomeConfig,
            game,
            rooms =>
            {
                if (this.IsAlive() && data == round)
                    SetTxt0(rooms);
            }
        );
    }

    void SetTxt0(BeanHomeInfo homeConfig)
    {
        if (homeConfig.homeList?.FirstOrDefault(room => room.serverId == recordData.RoomType) is { } room)
            (txt1.Value, basePoint) = ($"{GameUtils.GetCategroyDes((GameType)room.subType)}  {GetLevelName(room.level)}", room.basePoint);
    }

    void OnLiuShuiClick()
    {
        Statistic.RecordsClick(Statistic.RecordsButton.ScoreFlow, IsRoleInfo);
        App.WindowManager.Open(WindowConst.HistoryRecordLiuShui, recordData, basePoint);
    }
}
