using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>A room option: a tick box, a tick box with a list of values, or a list of values that cannot be switched off.</summary>
public sealed class CreateRoomCheckBox : BaseRoomCheckBox
{
    public Template checkBoxTemplate = null!,
        labelTemplate = null!,
        optionItemTemplate = null!;

    /// <summary>The control stays disabled while one of these options has the value at its place in <see cref="condentList"/>.</summary>
    internal List<CreateRoomConfig> connectListRoomConfig = [];
    internal List<int> condentList = [];

    /// <summary>The middle of a tick box's mark.</summary>
    const float MarkX = -61;

    List<string> options = [];
    int selectInedx;
    bool isEnable = true,
        touchable = true;
    CheckBox? checkBox;
    Text wordLabel = null!;
    CreateRoomOptionItem? optionItem;
    string source = "";

    public void Init(string title, List<string>? options, bool isForceSelect)
    {
        if (isForceSelect)
        {
            wordLabel = labelTemplate.Instantiate<Text>(Transform);
            wordLabel.Value = title;
        }
        else
        {
            checkBox = checkBoxTemplate.Instantiate<CheckBox>(Transform);
            checkBox.SetText(title);
            // Everywhere else a disabled box keeps its tick for when it is enabled again. Only a patch can bring a form for this game,
            // with these two titles.
            checkBox.clearsWhenDisabled = GameUtils.creatingGameType == GameType.TypeShaoGuan && title is ("大牌承包" or "12张落地承包");
            wordLabel = checkBox.GetLabel();
        }
        if (options is { Count: > 0 })
        {
            this.options = [.. options];
            optionItem = optionItemTemplate.Instantiate<CreateRoomOptionItem>(Transform);
            optionItem.button.OnClick.AddListener(OnTouchList);
        }
        Arrange();
        AddChangeFunc(OnChange);
        UpdateState();
    }

    [CalledByPatches]
    public CheckBox? GetCheckBox() => checkBox;

    [CalledByPatches]
    public SceneObject? GetListGroup() => optionItem?.Object;

    public Text GetWordLabel() => wordLabel;

    public void SetSource(string key) => source = key;

    public string GetSource() => source;

    public void SetCheckBoxLabelSize(int size)
    {
        wordLabel.FontSize = size;
        checkBox?.labelNormalSize = size;
        checkBox?.FitPos();
        Arrange();
    }

    /// <summary>Sets the title's colour while the box is not ticked.</summary>
    public void SetCheckBoxLabelNomalColor(string color)
    {
        checkBox?.labelNormalColor = color;
        checkBox?.UpdateState();
    }

    // ---- state ----

    public CheckBoxType GetBoxState() => checkBox?.State ?? CheckBoxType.Checked;

    public void SetCheckBoxState(CheckBoxType state) => checkBox?.State = state;

    public bool GetIsEnable() => isEnable;

    public void SetIsEnable(bool enable)
    {
        isEnable = enable && !connectListRoomConfig.Where((config, i) => config.GetValue() == condentList[i]).Any();
        UpdateState();
    }

    public void SetTouchable(bool value)
    {
        touchable = value;
        checkBox?.SetTouchable(value);
        optionItem?.SetTouchable(value);
        if (checkBox == null && !value && Transform.Find("Tick") == null)
            ChoiceMark.Tick(Transform, MarkX);
    }

    public void UpdateState()
    {
        checkBox?.SetIsEnable(isEnable);
        checkBox?.Object.GetComponent<CanvasGroup>()!.Alpha = isEnable ? 1 : CreateRoomOptionItem.DisabledAlpha;
        if (optionItem == null)
            return;
        if (isEnable)
            UpdateLabel();
        else
            optionItem.label.Value = "禁用";
        optionItem.SetIsGray(!isEnable);
        optionItem.UpdateSize();
    }

    public void UpdateLabel()
    {
        if (selectInedx < options.Count)
            optionItem?.label.Value = options[selectInedx];
        optionItem?.UpdateSize();
    }

    // ---- the list of values ----

    public override List<string> GetOptions() => options;

    public override void AddChangeFunc(Action func) => checkBox?.AddChangeFunc(func);

    public override int GetSelectIndex() => selectInedx;

    public override void SetSelectIndex(int index)
    {
        selectInedx = index;
        UpdateState();
    }

    public override Vector3 GetShowGlobalPos() => optionItem == null ? Vector3.Zero : MiddleOf(optionItem.Transform);

    public override float GetOptionLabelWidth() => optionItem?.Transform.Width ?? 0;

    public void OnTouchList()
    {
        if (touchable && isEnable && GetBoxState() == CheckBoxType.Checked)
            OpenList(0);
    }

    static void OnChange() => CreateFriendRoomWindow.Shown?.HideList();

    /// <summary>The tick box ends with its title; the list's button follows.</summary>
    void Arrange()
    {
        const float TitleLeft = -35,
            BoxWidth = 42,
            Gap = 12;
        var width = wordLabel.PreferredWidth;
        if (checkBox == null)
            wordLabel.Transform.Width = width;
        else
            checkBox.Transform.Width = BoxWidth + width + Gap;
        optionItem?.Transform.AnchoredPosition = new(TitleLeft + width + Gap, 0);
    }
}
