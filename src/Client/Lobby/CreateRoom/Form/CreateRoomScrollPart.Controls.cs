/*
 * Makes the visible controls from templates and ties each to its CreateRoomConfig, which from then
 * on reads and writes its value through that control. The layout walk calls these methods from the
 * top of the form to the bottom: AddLine and, on request, AddRadioGroup move the shared cursor
 * nowPosY, while tick options and titles go where the caller says. Radios and tick options are
 * also collected so that SetTouchable can reach them. A changed radio row goes through
 * OnRadioChanged, which sends a message or rearranges the patterns. Question marks share one tips
 * window, which is closed when the form is destroyed.
 */
using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>Makes the form's titles, lines, tick options and radio rows from their templates.</summary>
public sealed partial class CreateRoomScrollPart
{
    /// <summary>
    /// The fifth radio starts a second line: index 4 gives column 0 and a place 60 lower.
    /// </summary>
    const int RadiosPerLine = 4;
    const float RadioLineHeight = 60;

    /// <summary>Below a line, and where the layout asks for it.</summary>
    const float SmallGap = 10;

    /// <summary>The middle of the lines between the rows.</summary>
    const float LineMiddle = 560;

    /// <summary>
    /// Read only while controls are being made, so a change after Init has no effect on those
    /// already there.
    /// </summary>
    public int labelSize = 30;

    /// <summary>Moves every radio label and option title right and down from its place in the template.</summary>
    public float labelDeltaX,
        labelDeltaY;
    public Template radioTemplate = null!,
        radioRowTemplate = null!,
        createRoomCBTemplate = null!,
        horseRadioGroupTemplate = null!,
        textTemplate = null!,
        lineTemplate = null!,
        WenHaoTemplate = null!;

    readonly List<Radio> radios = [];
    readonly List<CreateRoomCheckBox> checkBoxes = [];
    /// <summary>
    /// Null until the first horse or bird option makes it; later ones add to the same control.
    /// </summary>
    HorseRadioGroup? horseRadioGroup;
    CommonTipsWindow? commonTipsWindow;
    /// <summary>
    /// Height of the last line asked for, drawn or not. The start value lets the first line
    /// through.
    /// </summary>
    float lastLineY = float.MaxValue;

    public void AddTitile(string str, float posX, float posY)
    {
        var title = textTemplate.Instantiate<Text>(Transform);
        (title.Value, title.FontSize) = (str, labelSize);
        title.Transform.AnchoredPosition = new(posX, posY);
        // Keeps half a row below the title inside GetHeight, even if the cursor has not moved past
        // it.
        minTitlePos = posY - gapY / 2;
    }

    /// <summary>Adds a small note.</summary>
    [CalledByPatches]
    public void AddTips(string str, float posX, float posY)
    {
        // Neither the cursor nor minTitlePos changes, so a note adds nothing to the form's height.
        var note = textTemplate.Instantiate<Text>(Transform);
        (note.Value, note.FontSize, note.Colour) = (str, 22, Meaning.Neutral.OnIvory());
        note.Transform.AnchoredPosition = new(posX, posY);
    }

    /// <summary>
    /// Y grows upwards, hence the minus. The shift adds to the present position, so call it once
    /// per label.
    /// </summary>
    void ShiftLabel(Text label) => label.Transform.AnchoredPosition += new Vector2(labelDeltaX, -labelDeltaY);

    public void AddLine(float deltaPosY)
    {
        var y = nowPosY - deltaPosY + 33; // half-way up to the row above
        // An option without a row of its own leaves two lines next to each other.
        if (lastLineY - y > gapY / 2)
            lineTemplate.Instantiate(Transform).Transform.AnchoredPosition = new(LineMiddle, y);
        // Two calls in a row are only SmallGap (10) apart, less than half of gapY (35), so the
        // second draws nothing but still lowers the cursor.
        lastLineY = y;
        nowPosY -= SmallGap;
    }

    /// <summary>
    /// Leaves nowPosY alone, because several boxes may share a row; the caller ends the row.
    /// </summary>
    public CreateRoomCheckBox AddCheckBox(CreateRoomConfig config, string title, float posX, float posY, List<string>? names, bool isForce)
    {
        var box = createRoomCBTemplate.Instantiate<CreateRoomCheckBox>(Transform);
        box.Object.Name = title;
        box.Transform.AnchoredPosition = new(posX, posY);
        box.Init(title, names, isForce);
        box.SetCheckBoxLabelSize(labelSize);
        ShiftLabel(box.GetWordLabel());
        // For a pattern this key is its id as text, which PatternOf parses back.
        box.SetSource(config.GetOutputKey());
        config.SetCheckBox(box);
        checkBoxes.Add(box);
        return box;
    }

    /// <summary>
    /// The names and optArray must match in length and order: the index of the selected radio is
    /// used to look up the value in optArray.
    /// </summary>
    public void AddRadioGroup(CreateRoomConfig config, string title, List<string> names, List<int> optArray, bool yPosAutoIncrease)
    {
        var key = config.GetSourceKey();
        if (key is not (RuleType.TumoMutiple or RuleType.PointBar))
            AddTitile(title, startX, nowPosY);
        // Must come before the cursor moves on, or the guide would get the height of the next row.
        Guides.NoteRow(key, nowPosY);
        var width = key switch
        {
            RuleType.HorseRule => 2 * itemGapX,
            RuleType.FanComb => FanColumnWidth,
            _ => itemGapX,
        };
        var group = radioRowTemplate.Instantiate<RadioGroup>(Transform);
        group.Object.Name = title;
        group.Transform.AnchoredPosition = new(itemStateX, nowPosY);
        for (var i = 0; i < names.Count; i++)
        {
            var radio = radioTemplate.Instantiate<Radio>(group.Transform);
            // With the usual width of 220, radio 5 stands at x 220 and y -60.
            radio.Transform.AnchoredPosition = new(width * (i % RadiosPerLine), -RadioLineHeight * (i / RadiosPerLine));
            radio.SetGroup(group);
            radio.text = key == RuleType.FanComb && i == 0 ? names[i] + "<size=20>(原算分方式)</size>" : names[i];
            radio.GetLabel().FontSize = labelSize;
            radio.Init();
            ShiftLabel(radio.GetLabel());
            radios.Add(radio);
            // Comes after text, size and shift, since the mark's place is measured from the
            // finished label.
            AddHelp(key, radio, i, names.Count);
        }
        // Four names take one gapY, five take two. Without the increase, the next option lands on
        // the same row.
        if (yPosAutoIncrease)
            nowPosY -= gapY * ((names.Count - 1) / RadiosPerLine + 1);
        config.SetValueArray(optArray);
        config.SetRadioGroup(group);
        group.AddChangeFunc(() => OnRadioChanged(config, group));
    }

    /// <summary>
    /// Handles only effects beyond the option itself; disabling other options is subscribed
    /// separately by SetConflictConfig.
    /// </summary>
    void OnRadioChanged(CreateRoomConfig config, RadioGroup group)
    {
        switch (config.GetSourceKey())
        {
            case RuleType.SystemCountdownTime:
                App.MessageCenter.Dispatch(EventConst.ChangeAutoConfig, new CreateRoomEvent(config.GetValue(), group.GetSelectRadio()));
                break;
            case RuleType.QuickMode:
                App.MessageCenter.Dispatch(EventConst.ChangeQuickMode, new CreateRoomEvent(config.GetValue(), group.GetSelectRadio()));
                break;
            case RuleType.RoundNum:
                App.MessageCenter.Dispatch(EventConst.RoundNumConfig);
                break;
            case RuleType.FanComb:
                onFanComb(config.GetValue());
                break;
        }
    }

    // ---- question marks ----

    void AddHelp(string key, Radio radio, int index, int count)
    {
        // Where the score of a horse stands between a label and its mark.
        const float BehindHorseScore = 270;
        // How far the rule page is scrolled, down to what it says of this option.
        const float AtFanComb = 120;

        // Takes the label's position as its middle: at x 100 with a width of 80, the mark stands
        // at 164.
        var behindLabel = radio.GetLabel().Transform.LocalPosition.X + radio.GetLabel().PreferredWidth / 2 + 24;
        if (key is RuleType.MaxWin or RuleType.MaxWinFen && index == count - 1)
            AddTipMark(radio, behindLabel, tips => tips.ShowFanTips());
        else if (key == RuleType.horseDiFen && index == 0)
            AddTipMark(radio, behindLabel, tips => tips.ShowDifenTips());
        else if (key == RuleType.horseDiFen)
            AddTipMark(radio, BehindHorseScore, tips => tips.ShowDeadHorseScoreTips());
        else if (key == RuleType.FanComb && index > 0)
            AddMark(radio, behindLabel)
                .OnPress.AddListener(() =>
                    App.WindowManager.Open(WindowConst.GameRuleWindow, GameType.TypeChaoShan, RuleBook.FriendPage, AtFanComb)
                );
    }

    BaseButton AddMark(Radio radio, float x)
    {
        var mark = WenHaoTemplate.Instantiate<BaseButton>(radio.Transform);
        mark.Transform.AnchoredPosition = new(x, 0);
        return mark;
    }

    void AddTipMark(Radio radio, float x, Action<CommonTipsWindow> show)
    {
        var mark = AddMark(radio, x);
        // The window is opened on the first click and reused while alive; if it was closed
        // meanwhile, the next click opens another.
        mark.OnClick.AddListener(() =>
        {
            if (!commonTipsWindow.IsAlive())
                commonTipsWindow = App.WindowManager.Open<CommonTipsWindow>(WindowConst.CommonTipsWindow);
            if (commonTipsWindow is not { } tips)
                return;
            // Keep it in the window layer: inside the form the scroll view would clip it.
            tips.Transform.SetAsLast();
            // Uses the overall position, not the anchored one, because mark and window have
            // different parents.
            tips.Transform.Position = mark.Transform.Position;
            show(tips);
            tips.KeepOnScreen();
        });
    }

    /// <summary>
    /// The tips window lives outside the form's transform, so it would stay open if it were not
    /// closed here.
    /// </summary>
    protected override void OnDestroy()
    {
        if (commonTipsWindow.IsAlive())
            App.WindowManager.CloseWindow(commonTipsWindow);
    }
}
