namespace Lumora.Client.Lobby;

/// <summary>One option of the room form: its key, the values on offer, its default, and the control that holds its value.</summary>
public sealed class CreateRoomConfig(int configType)
{
    /// <summary>The two kinds: a rule has an option key, a pattern has its id as key.</summary>
    public const int Rule = 0,
        Fan = 1;

    string sourceKey = "";
    int defaultValue;
    List<int> valueArray = [];
    RadioGroup? group;
    CreateRoomCheckBox? checkBox;
    HorseRadioGroup? horseRadioGroup;

    public void SetSourceKey(string key) => sourceKey = key;

    public string GetSourceKey() => sourceKey;

    public string GetOutputKey() => sourceKey;

    public void SetDefaultValue(int value) => defaultValue = value;

    public void SetValueArray(List<int> values) => valueArray = values;

    public void SetRadioGroup(RadioGroup control) => group = control;

    public void SetCheckBox(CreateRoomCheckBox control) => checkBox = control;

    public void SetRadioCheck(HorseRadioGroup control) => horseRadioGroup = control;

    /// <summary>The control asks the opposite question: ticking "不带风" sends hasHonors 0.</summary>
    public bool IsNeedReverseValue() => sourceKey is RuleType.HasHonors or RuleType.horseDiFen;

    // ---- the value ----

    public void Reset() => ResetByValue(defaultValue);

    /// <summary>Puts a request value into the control. One that is not on offer chooses the first.</summary>
    public void ResetByValue(int value)
    {
        value = Flip(value);
        var index = valueArray.IndexOf(value);
        if (checkBox != null)
        {
            if (value != 0)
                checkBox.SetCheckBoxState(CheckBoxType.Checked);
            else if (checkBox.GetIsEnable())
                checkBox.SetCheckBoxState(CheckBoxType.Normal);
            checkBox.SetSelectIndex(value == 0 ? 0 : Math.Max(index, 0));
        }
        if (horseRadioGroup is { } horses)
        {
            if (sourceKey is RuleType.HorseNum or RuleType.BirdPoint)
                horses.SetDefault(-1, index);
            else if (sourceKey is RuleType.BuyHorseType or RuleType.BirdNum)
                horses.SetDefault(index, -1);
            else if (value == 1)
                horses.SetDefault(horses.horseType.Count, -1);
            horses.Reset();
        }
        group?.SelectAtIndex(Math.Max(index, 0));
    }

    /// <summary>The value for the request. A disabled tick option gives 0; other controls keep their choice.</summary>
    public int GetValue()
    {
        if (checkBox != null)
            return Flip(checkBox.GetBoxState() == CheckBoxType.Checked && checkBox.GetIsEnable() ? At(checkBox.GetSelectIndex()) : 0);
        if (group != null)
            return Flip(At(group.GetSelectIndex()));
        if (horseRadioGroup is not { } horses)
            return Flip(0);
        return sourceKey switch
        {
            RuleType.HorseNum or RuleType.BirdPoint => At(horses.num),
            RuleType.NumericHorse => horses.IsNumeric ? 1 : 0,
            _ => horses.IsNumeric ? 0 : At(horses.type),
        };
    }

    /// <summary>Writes the value into the request's rules or patterns; a rule also goes into the options that are remembered.</summary>
    public void SetConfigValue(Bean_Stage_HomeCreate_Basic_Rule ruleConfig, Dictionary<int, int> fanConfig, JsonObject saveRuleConfig)
    {
        var value = GetValue();
        if (configType == Fan)
        {
            fanConfig[int.Parse(sourceKey)] = value;
            return;
        }
        if (MessageField.Find<Bean_Stage_HomeCreate_Basic_Rule>(sourceKey) is { } field)
            field.SetValue(ruleConfig, field.Type == typeof(bool) ? value > 0 : value);
        saveRuleConfig[char.ToUpperInvariant(sourceKey[0]) + sourceKey[1..]] = value;
    }

    // ---- conflicts ----

    /// <summary>Disables the other option whenever this one changes to one of the values, and enables it on any other change.</summary>
    public void SetConflictConfig(CreateRoomConfig config, List<int> value)
    {
        void Apply() => config.SetItemEnable(!value.Contains(GetValue()));
        group?.AddChangeFunc(Apply);
        checkBox?.AddChangeFunc(Apply);
        horseRadioGroup?.AddChangeFunc(Apply);
    }

    public void SetItemEnable(bool enable)
    {
        group?.SetIsEnable(enable);
        checkBox?.SetIsEnable(enable);
        horseRadioGroup?.SetEnable(enable);
    }

    /// <summary>Keeps a tick option disabled while any option of the list has the value at its place in the second list.</summary>
    public void SetCheckList(List<CreateRoomConfig> list, List<int> conList)
    {
        if (checkBox != null)
            (checkBox.connectListRoomConfig, checkBox.condentList) = (list, conList);
    }

    int Flip(int value) => IsNeedReverseValue() ? 1 - value : value;

    int At(int index) => valueArray.ElementAtOrDefault(index);
}
