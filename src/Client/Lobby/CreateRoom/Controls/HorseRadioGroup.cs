using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The horse or bird option: either a kind and a count from two lists, or, where it is offered, the numeric horse.</summary>
public sealed class HorseRadioGroup : BaseRoomCheckBox
{
    const float Gap = 12;

    /// <summary>Where the numeric horse stands: at the end of the row, or further left when another option follows.</summary>
    const float NumericAtEnd = 20,
        NumericBeforeOption = -65;

    /// <summary>The kinds that stand for none at all, and so have no count. The control knows its kinds by their texts only.</summary>
    static readonly string[] kindsOfNone = ["不买马", "不抓鸟"];

    /// <summary>The numeric horse, and the marks of both choices: the empty circle and the dot.</summary>
    public SceneObject select2 = null!,
        dian0Bg = null!,
        dian0 = null!,
        dian1Bg = null!,
        dian1 = null!;

    /// <summary>The boxes of the kind and of the count.</summary>
    public CreateRoomOptionItem group1 = null!,
        group2 = null!;

    readonly List<Action> changeFuncs = [];
    List<string> horseNum = ["2马", "4马", "6马", "8马"];
    int defaultType,
        defaultNum,
        lastLeftType,
        lastLeftNum;

    /// <summary>The open list is that of the kinds, and not that of the counts.</summary>
    bool listsKinds = true;
    bool isEnable = true;

    internal List<string> horseType { get; private set; } = ["不买马", "胡牌买马"];

    /// <summary>Index of the chosen kind; one past the last stands for the numeric horse.</summary>
    internal int type { get; private set; }
    internal int num { get; private set; }

    public bool IsNumeric => type == horseType.Count;

    bool HasCount => !IsNumeric && !kindsOfNone.Contains(horseType[type]);

    // ---- set-up by the form ----

    public void SetKinds(List<string> texts, float width)
    {
        horseType = texts;
        group1.Transform.Width = width;
        group2.Transform.AnchoredPosition = group1.Transform.AnchoredPosition + new Vector2(width + Gap, 0);
    }

    public void SetCounts(List<string> texts, float width = 120)
    {
        horseNum = texts;
        group2.Transform.Width = width;
        SetDefault(0, 0);
    }

    public void ShowNumericHorse()
    {
        select2.SetActive(true);
        App.DisplayUtils.SetLocalPosX(select2.Transform, NumericAtEnd);
    }

    /// <summary>Moves the numeric choice left for an option that follows in the row; false when it is not shown.</summary>
    public bool MakeRoomBeside()
    {
        if (select2.ActiveSelf)
            App.DisplayUtils.SetLocalPosX(select2.Transform, NumericBeforeOption);
        return select2.ActiveSelf;
    }

    // ---- state ----

    /// <summary>Sets what <see cref="Reset"/> restores; -1 keeps that half.</summary>
    public void SetDefault(int type, int num)
    {
        if (type != -1)
            defaultType = type;
        if (num != -1)
            defaultNum = num;
    }

    public void SetState(int type, int num) => (this.type, this.num) = (type, num);

    public void Reset()
    {
        SetState(defaultType, defaultNum);
        UpdateUI();
    }

    public void SetEnable(bool enable) => isEnable = enable;

    public void SetTouchable(bool value)
    {
        SetEnable(value);
        group1.SetTouchable(value);
        group2.SetTouchable(value);
        Show(dian0Bg, dian0);
        Show(dian1Bg, dian1);

        void Show(SceneObject empty, SceneObject chosen)
        {
            ChoiceMark.Show(empty.GetComponent<Image>()!, (chosen.GetComponent<Image>()!, "radio-on"), value);
            chosen.GetComponentInParents<BaseButton>()!.Interactable = value;
        }
    }

    public void UpdateUI()
    {
        dian0.SetActive(!IsNumeric);
        dian0Bg.SetActive(IsNumeric);
        dian1.SetActive(IsNumeric);
        dian1Bg.SetActive(!IsNumeric);
        num = Math.Clamp(num, 0, Math.Max(horseNum.Count - 1, 0));
        if (!IsNumeric)
        {
            group1.label.Value = horseType[type];
            (lastLeftType, lastLeftNum) = (type, num);
        }
        group2.label.Value = IsNumeric || HasCount ? horseNum.ElementAtOrDefault(num) ?? "" : "禁用";
        group2.SetIsGray(!HasCount);
        CallChangeFuncs();
    }

    public void CallChangeFuncs() => changeFuncs.ForEach(func => func());

    // ---- the lists ----

    public override List<string> GetOptions() => [.. listsKinds ? horseType : horseNum];

    public override void AddChangeFunc(Action func) => changeFuncs.Add(func);

    public override int GetSelectIndex() => listsKinds ? type : num;

    public override void SetSelectIndex(int index)
    {
        if (listsKinds)
            type = index;
        else
            num = index;
        UpdateUI();
    }

    public override Vector3 GetShowGlobalPos() => MiddleOf((listsKinds ? group1 : group2).Transform);

    /// <summary>For patches: this control names the width itself when it opens a list.</summary>
    public override float GetOptionLabelWidth() => 100;

    // ---- taps ----

    public void OnClickGroup1()
    {
        if (!isEnable || IsNumeric)
            return;
        listsKinds = true;
        OpenList(group1.Transform.Width);
    }

    public void OnClickGroup2()
    {
        if (!isEnable || !HasCount)
            return;
        listsKinds = false;
        OpenList(group2.Transform.Width);
    }

    public void OnClickSelect1() => Choose(lastLeftType, lastLeftNum);

    public void OnClickSelect2() => Choose(horseType.Count, num);

    protected override void OnCreate() => UpdateUI();

    void Choose(int kind, int count)
    {
        if (!isEnable)
            return;
        SetState(kind, count);
        UpdateUI();
    }
}
