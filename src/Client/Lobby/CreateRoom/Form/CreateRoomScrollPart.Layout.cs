/*
 * Turns the layout of the game type, entry by entry, into rows of the form. InitData sends option
 * keys to AddRule, negative numbers to Follow and other numbers to AddFan; the last two kinds of
 * method share the cursor nowPosY and the counters fanCells and tickColumn, so the order of
 * entries decides every position. An option is built only when the served configuration offers it:
 * it gets a CreateRoomConfig in roomConfigs, then a control. Some options depend on earlier ones,
 * such as HorseKong, which needs the horse control. Nothing is cleared first, so the walk must run
 * only once.
 */
using static Lumora.Client.Lobby.RuleType;

namespace Lumora.Client.Lobby;

/// <summary>Walks the layout of the game type and decides which control each option gets, and where.</summary>
public sealed partial class CreateRoomScrollPart
{
    /// <summary>
    /// With itemGapX at 220 the columns stand at 220, 440, 660 and 880.
    /// </summary>
    const int TickColumns = 4;
    /// <summary>
    /// onFanComb uses the same width when it rearranges the patterns, so both grids line up.
    /// </summary>
    const float FanColumnWidth = 420;

    /// <summary>From the first column to the second of two options that share a row.</summary>
    const float SecondOption = 300;

    /// <summary>From the first column to the place of the horse control, which lies at its right.</summary>
    const float HorsePlace = 340;

    /// <summary>
    /// Y is negative downwards: nowPosY starts at the first row and falls. Change these before
    /// Init, which reads them while building.
    /// </summary>
    public float itemGapX = 220,
        gapY = 70,
        startX = 132,
        itemStateX = 220,
        nowPosY = -43;

    float minTitlePos;
    /// <summary>
    /// Set once the tick grid has its title, so that only the first option there brings one.
    /// </summary>
    bool hasAddRule;

    /// <summary>How many pattern cells are filled, and how many tick columns of the current row.</summary>
    int fanCells,
        tickColumn;

    static bool IsClubRoom => TableNow.Model?.homeInfo is { GroupId: not 0 };
    static CreateRoomGuides Guides => CreateRoomGuides.Instance;

    /// <summary>
    /// The lower of cursor and last title counts: -600 and -635 give a height of 635.
    /// </summary>
    public float GetHeight() => -Math.Min(nowPosY, minTitlePos);

    public object[]? GetInitArrayInner() => RoomLayouts.Of(gameType);

    /// <summary>A rule view also shows the switches that the create window has in its bottom bar.</summary>
    public object[]? GetInitArray() =>
        GetInitArrayInner() is not { } layout ? null
        : !isRulePart ? layout
        : IsClubRoom ? [.. layout, OnlyGroup, VoiceSwitch, PositionSwitch]
        : [.. layout, VoiceSwitch, PositionSwitch];

    public string GetNameByKey(string key) => RoomLabels.OfOption(key, gameType);

    public static string GetNameById(int id) => RoomLabels.OfFan(id);

    public static JsonNode? GetRuleObjByKey(JsonNode? config, string key) => config.Items().FirstOrDefault(row => row.Text("key") == key);

    public static JsonNode? GetFanObjByKey(JsonNode? config, int key) => config.Items().FirstOrDefault(row => row.Int("id") == key);

    void InitData()
    {
        var served = PlayerInfoMgr.Instance.ruleConfig;
        // Both lists are required; if either is missing the form stays empty.
        if (served.Get("ruleConfig") is not JsonArray rules || served.Get("fanConfig") is not JsonArray fans)
            return;
        // The guides object is shared, so a value left by an earlier form must not carry over.
        Guides.hasHorseDifen = false;
        foreach (var entry in GetInitArray() ?? [])
        {
            if (entry is string key)
                AddRule(key, GetRuleObjByKey(rules, key));
            else if (entry is int and < 0)
                Follow((LayoutCode)entry);
            else
                AddFan((int)entry, GetFanObjByKey(fans, (int)entry));
        }
    }

    void Follow(LayoutCode code)
    {
        switch (code)
        {
            case LayoutCode.Line:
                AddLine(0);
                break;
            case LayoutCode.LineBelowRow:
                // Patterns leave the cursor on their last row, so the line has to go one row
                // further down to clear it.
                AddLine(gapY);
                break;
            case LayoutCode.LineThenRowUp:
                AddLine(0);
                // Cancels the step down that AddRule makes for each option once patterns have been
                // placed.
                nowPosY += gapY;
                break;
            case LayoutCode.FirstTickColumn:
                // Restarts the column only; the cursor stays on its row until something else moves
                // it.
                tickColumn = 0;
                break;
            case LayoutCode.SkipFanCell:
                // After an odd number of cells this leaves the right one empty, and the next
                // pattern starts a new row.
                fanCells++;
                break;
            case LayoutCode.SkipTickColumn:
                // Wraps first, so that the skipped column is counted on the new row when the old
                // one is full.
                WrapTickRow();
                tickColumn++;
                break;
            case LayoutCode.SmallGap:
                nowPosY -= SmallGap;
                break;
            case LayoutCode.FanTitle:
                AddTitile("番型:", startX, nowPosY);
                break;
            case LayoutCode.NextRow:
                nowPosY -= gapY;
                break;
        }
    }

    void AddFan(int id, JsonNode? row)
    {
        var column = RoomLayouts.ColumnsOf(gameType).Fan;
        // The unticked box stands for 0, so "0,2,4" offers 2 and 4.
        var points = ClearZeroOpt(GetSplitNumber(row.Text("pointInFriend" + column)));
        // Returns before a cell is counted, so the patterns that follow close the gap.
        if (points.Count == 0 || row.Text("defaultPointInFriend" + column) == "")
            return;
        // Steps down before each pair, not after it, which leaves the cursor on the last pattern
        // row; AddRule and LineBelowRow count on that.
        if (fanCells % 2 == 0)
            nowPosY -= gapY;
        var config = AddConfig(CreateRoomConfig.Fan, id.ToString(), row.Int("defaultPointInFriend" + column));
        config.SetValueArray(points);
        var unit = gameType is GameType.TypeTuiDaoHu or GameType.TypeBaiDaJiHu ? "倍" : "分";
        // JiHu is forced in all games, PingHu only where HasDealerHorses is false.
        var forced = (YakuType)id == YakuType.JiHu || (YakuType)id == YakuType.PingHu && !HasDealerHorses;
        // The count is read before it rises: cell 0 stands at x 220, cell 1 at 640.
        var x = itemStateX + fanCells++ % 2 * FanColumnWidth;
        var box = AddCheckBox(config, GetNameById(id), x, nowPosY, [.. points.Select(value => value + unit)], forced);
        if (gameType == GameType.TypeChaoShan)
            ChaoShanBoxs.Add(box);
    }

    /// <summary>Chaoshan and the two Huizhou games: the dealer may buy horses, and 平胡 may be left out.</summary>
    bool HasDealerHorses => gameType is GameType.TypeChaoShan or GameType.TypeHuiZhouZhuangGuiPai or GameType.TypeHuiZhouZhuangBuHua;

    void AddRule(string key, JsonNode? row)
    {
        var isSwitch = key is VoiceSwitch or PositionSwitch;
        if (key == OnlyGroup)
        {
            AddTitile("权限:", startX, nowPosY);
            // Starts a fresh section: the next box takes the first column, and later options no
            // longer step down on account of the patterns.
            fanCells = tickColumn = 0;
        }
        else if (fanCells != 0 && !isSwitch)
            nowPosY -= gapY; // the patterns have left it on their last row; LineThenRowUp makes up for further steps

        var served = GetSplitNumber(row.Text("options"));
        var column = "valIn" + RoomLayouts.ColumnsOf(gameType).Rule;
        // An option without a value in this game's column is left out; the two switches are exempt
        // from that test.
        if (served.Count == 0 || !row.Has(column) && !isSwitch || RoomOption.Describe(key, (int)gameType) is not { } option)
            return;
        var config = AddConfig(CreateRoomConfig.Rule, key, row.Int(column));
        var title = GetNameByKey(key);
        var offered = option.VariesByGame ? [.. option.Values] : served;
        // Radio values without a text are dropped so that names and values keep the same indexes.
        // Tick options and HorseNum lose a leading 0, whereas the other horse options keep it.
        var values = option.Control switch
        {
            RoomOption.Radio => offered.FindAll(value => TextOf(value) != null),
            RoomOption.Horses when key != HorseNum => offered,
            _ => ClearZeroOpt(offered),
        };
        List<string> texts = [.. values.Select(TextOf).OfType<string>()];
        switch (option.Control)
        {
            case RoomOption.Radio:
                // horseDiFen leaves the cursor on its row because deadHorseScore is put at the end
                // of it and then moves on.
                AddRadioGroup(config, title, texts, values, yPosAutoIncrease: key != horseDiFen);
                break;
            case RoomOption.Horses:
                AddHorseOption(config, title, values, texts);
                break;
            default:
                // A single value needs no choice, so the box gets no list of texts.
                AddTickOption(config, title, values, values.Count > 1 ? texts : null);
                break;
        }

        // The list holds the control's values but the texts describe the request's, so for a
        // reversed option a 1 takes the text of 0.
        string? TextOf(int value) => option.TextOf(config.IsNeedReverseValue() ? 1 - value : value);
    }

    /// <summary>Some tick options have a place of their own; all others fill a grid.</summary>
    void AddTickOption(CreateRoomConfig config, string title, List<int> values, List<string>? texts)
    {
        var key = config.GetSourceKey();
        config.SetValueArray(values);
        switch (key)
        {
            case deadHorseScore: // at the end of horseDiFen's row
                // The title is empty, so the object gets a name of its own here.
                AddCheckBox(config, "", 560, nowPosY, texts, true).Object.Name = "DeadHorseCheckBox";
                nowPosY -= gapY;
                break;
            case HorseKong:
                // Without a horse control no box is made, and GetValue then gives 0. The height
                // comes from that control because the cursor has already passed its row.
                if (horseRadioGroup is { } horses)
                    AddCheckBox(
                        config,
                        title,
                        itemStateX + (horses.MakeRoomBeside() ? 3 : 2) * itemGapX,
                        horses.Transform.AnchoredPosition.Y,
                        null,
                        false
                    );
                break;
            case KongAddHorse:
                AddCheckBox(config, title, itemStateX + SecondOption, nowPosY, texts, false);
                nowPosY -= gapY;
                break;
            case RobKongOpenHorse or SkyLandAddHorse:
                // Neither of the two moves the cursor, so they can share a row and a later entry
                // has to end it.
                AddCheckBox(config, title, itemStateX + (key == SkyLandAddHorse ? SecondOption : 0), nowPosY, null, false);
                break;
            case HaveWanShaoGuan:
                AddTitile("牌 数:", startX, nowPosY);
                AddCheckBox(config, title, itemStateX, nowPosY, null, false);
                nowPosY -= gapY;
                break;
            case VoiceSwitch:
                // In a club room the cursor is still on the row of the club option's box.
                if (IsClubRoom)
                    nowPosY -= gapY;
                AddCheckBox(config, title, itemStateX, nowPosY, null, false);
                break;
            case PositionSwitch:
                // Stands beside the voice switch and ends the row for both.
                AddCheckBox(config, title, itemStateX + itemGapX, nowPosY, null, false);
                nowPosY -= gapY;
                break;
            default:
                AddToTickGrid(config, title, texts);
                break;
        }
    }

    void AddToTickGrid(CreateRoomConfig config, string title, List<string>? texts)
    {
        if (config.GetSourceKey() == NoneGhostMultiple && gameType == GameType.TypeHongZhong)
        {
            // Beside the two choices of wild tiles in the row above.
            AddCheckBox(config, title, itemStateX + 2 * itemGapX, nowPosY + gapY, texts, false);
            return;
        }
        // The club option has brought its own title.
        if (!hasAddRule && config.GetSourceKey() != OnlyGroup)
        {
            AddTitile("玩法:", startX, nowPosY);
            hasAddRule = true;
        }
        // A box with a choice of values takes two columns, one for the box and one for the choice.
        var columns = texts == null ? 1 : 2;
        WrapTickRow(columns);
        AddCheckBox(config, title, itemStateX + itemGapX * tickColumn, nowPosY, texts, false);
        // The cursor stays on this row; it moves only when a later box does not fit or a layout
        // code says so.
        tickColumn += columns;
    }

    void WrapTickRow(int neededColumns = 1)
    {
        // In column 3 a box of one column still fits (4), but one of two columns (5) goes to the
        // next row.
        if (tickColumn + neededColumns <= TickColumns)
            return;
        nowPosY -= gapY;
        tickColumn = 0;
    }

    /// <summary>The kind of horses or birds, their number and the numeric horse share one control.</summary>
    void AddHorseOption(CreateRoomConfig config, string title, List<int> values, List<string> texts)
    {
        var key = config.GetSourceKey();
        // BirdPoint only adds counts to a control that an earlier option has made; it never
        // creates one.
        if (key == BirdPoint && horseRadioGroup == null)
            return;
        var horses = horseRadioGroup ??= horseRadioGroupTemplate.Instantiate<HorseRadioGroup>(Transform);
        switch (key)
        {
            case HorseNum:
                horses.SetCounts(texts);
                Place(itemStateX + HorsePlace);
                break;
            case BuyHorseType:
                horses.SetKinds(texts, width: 148);
                break;
            case BirdNum:
                horses.SetKinds(texts, width: 120);
                Place(itemStateX);
                break;
            case BirdPoint:
                horses.SetCounts(texts, width: 160);
                break;
            case NumericHorse:
                horses.ShowNumericHorse();
                break;
        }
        // The options share the control but keep their own values; GetValue picks the number or
        // the kind by key.
        config.SetValueArray(values);
        config.SetRadioCheck(horses);

        // Only HorseNum and BirdNum come here, so the shared control gets its title and its row
        // from them.
        void Place(float x)
        {
            horses.Transform.AnchoredPosition = new(x, nowPosY);
            AddTitile(title, startX, nowPosY);
            nowPosY -= gapY;
        }
    }

    /// <summary>
    /// The key must be set before the option is used further: reversal, conflicts and look-up all
    /// go by it. The default reaches the control only when Init calls Reset.
    /// </summary>
    CreateRoomConfig AddConfig(int kind, string key, int defaultValue)
    {
        var config = new CreateRoomConfig(kind);
        config.SetSourceKey(key);
        config.SetDefaultValue(defaultValue);
        roomConfigs.Add(config);
        return config;
    }
}
