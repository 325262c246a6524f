namespace Lumora.Client.TableUi;

/// <summary>The rule window's list of play types.</summary>
public sealed class GameRuleLeftGroup : Component
{
    const float gap = 84;
    static readonly int[] defaultTypes = [1, 2, 3, 14, 29, 32, 35, 36, 9, 6, 4, 19, 18, 15, 16, 30, 31];

    public Transform typeList = null!;
    public Template itemTemplate = null!;

    readonly List<GameRuleLeftItem> tapItems = [];
    List<GameType> defaultTypeList = [];
    int showIndex;

    /// <summary>The player has chosen another type.</summary>
    public event Action<GameType>? Chosen;

    /// <summary>Selects a type and scrolls to it; false when it is not listed.</summary>
    public bool Init(GameType type)
    {
        var found = defaultTypeList.IndexOf(type);
        showIndex = found >= 0 ? found : showIndex;
        typeList.AnchoredPosition = new(0, Math.Min(gap * showIndex, typeList.Height - Transform.Height));
        UpdateLook();
        return found >= 0;
    }

    protected override void OnCreate()
    {
        defaultTypeList =
        [
            .. defaultTypes
                .Select(type => (GameType)type)
                .Where(type => !GameUtils.IsGameTypeNotBelongToGrayScaleTest(type) && GameUtils.IsAvailableGameType(type)),
        ];
        foreach (var i in Enumerable.Range(0, defaultTypeList.Count))
        {
            var item = itemTemplate.Instantiate<GameRuleLeftItem>(typeList);
            item.Transform.AnchoredPosition = new(0, -gap * i);
            item.Object.GetComponent<Button>()!.OnClick.AddListener(() => ClickTaps(i));
            tapItems.Add(item);
        }
        typeList.Height = Math.Max(Transform.Height, gap * tapItems.Count);
    }

    void ClickTaps(int index)
    {
        if (index == showIndex)
            return;
        showIndex = index;
        UpdateLook();
        Chosen?.Invoke(defaultTypeList[index]);
        Statistic.CreateRoomLeftTab(((int)defaultTypeList[index]).ToString());
    }

    void UpdateLook()
    {
        foreach (var (i, item) in tapItems.Index())
            item.Show(defaultTypeList[i], i == showIndex, i == showIndex + 1);
    }
}
