/*
 * Drives a two-state box with a label, redrawing two images and the label from the ticked state
 * and the enabled flag. OnStart hooks the button's press to OnClick, which flips State. The State
 * setter and SetIsEnable both redraw through UpdateState and then run the change callbacks in the
 * order they were added. The images and the label must be assigned before that, as they are used
 * without a null check.
 */
namespace Lumora.Client.Framework;

/// <summary>A labelled check box; grey when disabled.</summary>
public sealed class CheckBox : Component
{
    /// <summary>Width that the room form leaves for a label.</summary>
    const float LabelRoom = 168;

    /// <summary>Font scale of a label that is too wide.</summary>
    const float SmallLabel = 26 / 30f;

    public Image imgBg = null!,
        imgGou = null!;
    public Text lblInfo = null!;
    public Fit? fitter;
    public string labelNormalColor = "ink-900",
        labelSelectColor = "jade-700";
    public int labelNormalSize = 30;
    public bool touchable = true;

    /// <summary>Unticks the box when it is disabled.</summary>
    public bool clearsWhenDisabled;

    readonly List<Action> changeFuncs = [];
    CheckBoxType status = CheckBoxType.Normal;
    bool isEnable = true;

    public Colour NormalColor => App.DisplayUtils.GetColor(labelNormalColor);
    public Colour SelectColor => App.DisplayUtils.GetColor(labelSelectColor);
    public string text { get; private set; } = "";

    public CheckBoxType State
    {
        get => status;
        // Runs the callbacks even when the value stays the same, so a callback that sets State
        // unconditionally would recurse without end.
        set
        {
            status = value;
            UpdateState();
            CallChangeFuncs();
        }
    }

    [CalledByPatches]
    public bool GetIsEnable() => isEnable;

    public void SetIsEnable(bool value)
    {
        if (isEnable == value)
            return;
        isEnable = value;
        UpdateState();
        CallChangeFuncs();
    }

    /// <summary>
    /// Keeps the tick and runs no change callbacks, unlike SetIsEnable.
    /// </summary>
    public void SetTouchable(bool value)
    {
        touchable = value;
        Object.GetComponent<BaseButton>()?.Interactable = value;
        ChoiceMark.Show(imgBg, (imgGou, "check-on"), value);
        UpdateState();
    }

    public void AddChangeFunc(Action callback) => changeFuncs.Add(callback);

    [CalledByPatches]
    public void SetBgUrl(string sprite) => imgBg.Sprite = sprite;

    [CalledByPatches]
    public void SetGouUrl(string sprite) => imgGou.Sprite = sprite;

    public Text GetLabel() => lblInfo;

    [CalledByPatches]
    public Image GetImageGou() => imgGou;

    public void SetText(string value)
    {
        text = lblInfo.Value = value;
        FitPos();
    }

    /// <summary>The width of the label as it is now written, which is fitted first.</summary>
    public float GetLabelWidth()
    {
        fitter?.Apply();
        return lblInfo.PreferredWidth;
    }

    /// <summary>Switches to the small font when the label is too wide.</summary>
    public void FitPos()
    {
        // The normal size comes back first, so that the width is measured at full size and a
        // shorter text can grow again. With size 30, a label wider than 168 drops to 26.
        lblInfo.FontSize = labelNormalSize;
        if (GetLabelWidth() > LabelRoom)
            lblInfo.FontSize = MathF.Round(labelNormalSize * SmallLabel);
        fitter?.Apply();
    }

    /// <summary>
    /// Assigning the state to itself redraws the box and also runs the callbacks added before
    /// OnStart.
    /// </summary>
    public void Init() => State = status;

    public void OnClick()
    {
        if (touchable && isEnable)
            State = status == CheckBoxType.Checked ? CheckBoxType.Normal : CheckBoxType.Checked;
    }

    protected override void OnStart()
    {
        if (Object.GetComponent<BaseButton>() is { } button)
        {
            button.targetScale = 1;
            button.Toggles = true;
            button.OnClick.AddListener(OnClick);
        }
        Init();
        FitPos();
    }

    public void UpdateState()
    {
        // Writes the field, not State, so no callbacks run from here; SetIsEnable runs them
        // afterwards, when they read the cleared state. Enabling the box again does not bring the
        // tick back.
        if (!isEnable && clearsWhenDisabled)
            status = CheckBoxType.Normal;
        imgBg.Object.SetActive(status != CheckBoxType.Checked);
        imgGou.Object.SetActive(status == CheckBoxType.Checked);
        imgBg.Grey = imgGou.Grey = lblInfo.Grey = !isEnable;
        // A disabled box takes the selected colour even when unticked.
        lblInfo.Colour =
            !isEnable || status == CheckBoxType.Checked ? SelectColor
            : touchable ? NormalColor
            : ChoiceMark.OfLabel(isChosen: false, touchable);
    }

    void CallChangeFuncs()
    {
        // By index, since a callback may add another.
        for (var i = 0; i < changeFuncs.Count; i++)
            changeFuncs[i]();
    }
}
