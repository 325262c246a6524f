namespace Lumora.Client.Framework;

/// <summary>A radio button with a label.</summary>
public sealed class Radio : Component
{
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
        group = value;
        value.AddRadio(this);
    }

    public void SetTouchable(bool value) => touchable = value;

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
        lblInfo.Transform.LocalPosition = new(lblInfo.PreferredWidth * 0.5f - 35, lblInfo.Transform.LocalPosition.Y, 0);
    }

    public void OnClick()
    {
        if (!touchable || !isEnable)
            return;
        status = true;
        group?.Select(this);
        UpdateState();
    }

    public void UpdateState()
    {
        ShowDot(status && isEnable);
        var chosen = status || !isEnable;
        var own = chosen ? labelSelectColor : labelNormalColor;
        lblInfo.Colour = own.Length > 0 ? App.DisplayUtils.GetColor(own) : OfOption(chosen);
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

public sealed class RadioGroup : Component
{
    readonly List<Radio> radios = [];
    readonly List<Action> changeFuncs = [];
    int selectIndex;
    bool isEnable = true;

    public IReadOnlyList<Radio> Radios => radios;

    public void AddRadio(Radio radio) => radios.Add(radio);

    public void AddChangeFunc(Action callback) => changeFuncs.Add(callback);

    public int GetSelectIndex() => selectIndex;

    public Radio? GetSelectRadio() => selectIndex >= 0 && selectIndex < radios.Count ? radios[selectIndex] : null;

    /// <summary>Deselects all other radios; the given one has already selected itself.</summary>
    public void Select(Radio radio)
    {
        for (var i = 0; i < radios.Count; i++)
            if (radios[i] == radio)
                selectIndex = i;
            else
                radios[i].State = false;
        CallChangeFuncs();
    }

    /// <summary>An index outside the list leaves none on.</summary>
    public void SelectAtIndex(int index)
    {
        selectIndex = index;
        for (var i = 0; i < radios.Count; i++)
            radios[i].State = i == index;
        CallChangeFuncs();
    }

    public void CallChangeFuncs()
    {
        for (var i = 0; i < changeFuncs.Count; i++)
            changeFuncs[i]();
    }

    public void SetIsEnable(bool value)
    {
        if (isEnable == value)
            return;
        isEnable = value;
        foreach (var radio in radios)
            radio.SetIsEnable(value);
    }
}
