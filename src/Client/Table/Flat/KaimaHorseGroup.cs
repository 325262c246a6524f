/*
 * Feeds up to two horse records to its pair of items. Sit must come before enabling, because
 * OnEnable reads the direction.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>A seat's first two horse tiles on the flat table.</summary>
public sealed class KaimaHorseGroup : BaseBehaviour, IHorseGroup
{
    public KaimaCardItem KaimaCardItem0 = null!,
        KaimaCardItem1 = null!;

    Direction direction;

    public void Sit(Direction seat) => direction = seat;

    public void Lay() => Show([], 2);

    public void SetData(IReadOnlyList<KaimaCardInfo> horses) => Show(horses, horses.Count);

    /// <summary>
    /// For TypeTwo, side seats are emptied on each enabling, so Lay or SetData must follow it.
    /// </summary>
    protected override void OnEnable()
    {
        if (direction is Direction.Left or Direction.Right && Model?.homeInfo?.Category == (int)GameType.TypeTwo)
            Show([], 0);
    }

    void Show(IReadOnlyList<KaimaCardInfo> horses, int count)
    {
        KaimaCardItem[] items = [KaimaCardItem0, KaimaCardItem1];
        for (var i = 0; i < items.Length; i++)
        {
            items[i].Object.SetActive(i < count);
            // Past the end of the list the record is null, which is how Lay gets two backs.
            items[i].SetCardInfo(horses.ElementAtOrDefault(i));
        }
    }
}
