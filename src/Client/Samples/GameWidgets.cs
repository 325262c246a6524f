/*
 * A window that gives each of its widgets sample content, so their looks can be compared on one
 * sheet. All opens it by name, and Open then fills the widgets, some through its fields and others
 * by searching its children. OfTheEngine is separate and just places another template under the
 * given parent.
 */
namespace Lumora.Client.Samples;

/// <summary>Fills the sheet of all widgets.</summary>
sealed class GameWidgets : BaseWindow
{
    /// <summary>
    /// The arrays must be set before Open runs. It has words for three radios and four checks, and
    /// uses the third check and the second number by index.
    /// </summary>
    public Radio[] radios = null!;
    public CheckBox[] checks = null!;
    public IconBase icon = null!,
        squareIcon = null!;
    public ArtNumber[] numbers = null!;
    public ListButton list = null!;

    [WindowSample("GameWidgets")]
    static void All() => App.WindowManager.Open("GameWidgets");

    [WindowSample("Widgets")]
    static void OfTheEngine(Transform parent) => Templates.Instantiate("Widgets", parent);

    public override void Open(object?[] data)
    {
        base.Open(data);
        var tab = Object.GetComponentsInChildren<TabComponent>()[0];
        tab.SetData(["推倒胡", "100张", "惠州庄-鬼牌"]);
        tab.SelectTab("100张");
        var group = Object.GetComponentsInChildren<RadioGroup>()[0];
        string[] rounds = ["8 局", "16 局", "白板做鬼"],
            options = ["可抢杠胡", "七对加倍", "12张落地承包", "杠上开花加倍再加倍"];
        for (var i = 0; i < radios.Length; i++)
        {
            radios[i].text = rounds[i];
            radios[i].SetGroup(group);
        }
        // Selected only after each radio has joined the group.
        group.SelectAtIndex(0);
        for (var i = 0; i < checks.Length; i++)
        {
            checks[i].SetText(options[i]);
            checks[i].State = i % 2 == 0 ? CheckBoxType.Checked : CheckBoxType.Normal;
        }
        // Index 2 is even and was checked above, so this box shows the disabled look together with
        // the check.
        checks[2].SetIsEnable(false);
        icon.SetData(new IconData("", 1));
        squareIcon.SetData(new IconData("", 2));
        numbers[0].SetFont("win_score");
        numbers[0].SetText("+12.5万", -8);
        numbers[1].SetFont("num_y");
        numbers[1].SetText("1280");
        list.Init(200, 44, 20);
        list.SetItems(["8 局", "16 局", "24 局"], 1);
        Object.GetComponentsInChildren<ScrollerList>()[0].SetData(Enumerable.Range(1, 40).Select(i => $"第 {i} 条记录").ToList());
    }
}
