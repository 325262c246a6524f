/*
 * Draws one option as a dot or an empty circle, with a label coloured by its state. OnStart hooks
 * the button's press to OnClick, which turns this radio on and has its group turn the others off
 * through State and run the change callbacks. A press never turns a radio off; that is left to
 * whoever sets State.
 */
namespace Lumora.Client.Framework;

/// <summary>A radio button with a label.</summary>
public sealed class Radio : Component
{
    /// <summary>Where the label begins, left of the centre.</summary>
    const float LabelStart = -35;

    public Image imgDian = null!,
        imgBg = null!;
    public Text lblInfo = null!;
    public Fit? fitter;
    public bool touchable = true;
    public string text = "";

    /// <summary>Label colours; empty for the defaults.</summary>
    public string labelNormalColor = "",
        labelSelectColor = "";

    RadioGroup? group;
    bool status,
        isEnable = true;

    /// <summary>Setting it redraws but runs no change callbacks.</summary>
    public bool State
    {
        get => status;
        set
        {
            status = value;
            UpdateState();
        }
    }

    public void SetGroup(RadioGroup value)
    {
        // The order of these calls gives each radio its index in the group, and a repeated call
        // adds the radio again.
        group = value;
        value.AddRadio(this);
    }

    public void SetTouchable(bool value)
    {
        touchable = value;
        Object.GetComponent<BaseButton>()?.Interactable = value;
        ChoiceMark.Show(imgBg, (imgDian, "radio-on"), value);
        UpdateState();
    }

    public void SetIsEnable(bool value)
    {
        isEnable = value;
        UpdateState();
    }

    public Text GetLabel() => lblInfo;

    public void Init()
    {
        Log.Debug($"FRROOM init {text}");
        UpdateState();
        ShowDot(status);
        lblInfo.Value = text;
        fitter?.Apply();
        // Half the width is added so that, with a centred pivot, the left edge stays at
        // LabelStart: a width of 80 gives -35 + 40 = 5.
        lblInfo.Transform.LocalPosition = new(LabelStart + lblInfo.PreferredWidth * 0.5f, lblInfo.Transform.LocalPosition.Y, 0);
    }

    public void OnClick()
    {
        if (!touchable || !isEnable)
            return;
        // Set before Select, because the group skips this radio and runs callbacks that may read
        // State.
        status = true;
        group?.Select(this);
        UpdateState();
    }

    public void UpdateState()
    {
        ShowDot(status && isEnable);
        // A disabled radio takes the selected colour although its dot is hidden.
        var chosen = status || !isEnable;
        var own = chosen ? labelSelectColor : labelNormalColor;
        lblInfo.Colour = own.Length > 0 ? App.DisplayUtils.GetColor(own) : ChoiceMark.OfLabel(chosen, touchable);
        lblInfo.Grey = imgBg.Grey = imgDian.Grey = !isEnable;
    }

    protected override void OnStart()
    {
        if (Object.GetComponent<BaseButton>() is { } button)
        {
            button.targetScale = 1;
            button.OnClick.AddListener(OnClick);
        }
        Init();
    }

    void ShowDot(bool on)
    {
        imgDian.Object.SetActive(on);
        imgBg.Object.SetActive(!on);
    }
}
