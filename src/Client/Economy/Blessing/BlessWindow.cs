/*
 * Open draws a row of blessings from what Blessings already holds, then redraws it when the
 * requested prices arrive. The page buttons only move offset; the items stay put and are given
 * other data. The multiple is kept in Blessings.curBlessNum rather than here, so each change is
 * written there first and then shown. Open may borrow a portrait, which Close hands back.
 */
using System.Numerics;

namespace Lumora.Client.Economy;

/// <summary>Chooses a blessing, four at a time, and its multiple.</summary>
public sealed class BlessWindow : BaseWindow
{
    const int DisplayBlessNum = 4,
        MostTimes = 10;
    const float PlaceWidth = 280;

    public Template blessItem = null!;
    public Transform itemRoot = null!,
        avatarParent = null!;
    public Text blessMultiple = null!;
    public SceneObject purse = null!,
        btnAdd = null!,
        btnSub = null!,
        btnPrev = null!,
        btnNext = null!;

    readonly List<BlessItem> blessItems = [];
    /// <summary>
    /// Keeps its value after Close, so its parent, not null alone, tells whether the portrait is
    /// still here.
    /// </summary>
    Transform? avatar;

    /// <summary>How many blessings lie before the first that is shown.</summary>
    int offset;

    static BlessMgr Blessings => BlessMgr.Instance;

    /// <summary>How far the row can be moved on.</summary>
    static int LastOffset => BlessMgr.blessIds.Count - DisplayBlessNum;

    /// <summary>The places stand side by side, centred.</summary>
    public static Vector3 GetPositionByIndex(int index) => new((index - (DisplayBlessNum - 1) / 2f) * PlaceWidth, 0, 0);

    public override void Open(object?[] data)
    {
        base.Open(data);
        purse.SetActive(!Visits.Current.IsGuest); // a guest blesses for nothing
        App.TicketMgr.GetLastFirstConfig(null); // for the shop, which opens when the player needs tickets
        // Listening starts before the request, so the answer finds its listener.
        Listen(EventConst.BLESS_INFO_UPDATE, OnPricesChanged);
        Blessings.RequestBlessInfo();
        // Items outlive a closing: a second Open starts at a count of 4 and adds none. Places 0 to
        // 3 lie at x = -420, -140, 140 and 420.
        for (var i = blessItems.Count; i < DisplayBlessNum; i++)
        {
            blessItems.Add(blessItem.Instantiate<BlessItem>(itemRoot));
            blessItems[i].Transform.LocalPosition = GetPositionByIndex(i);
        }
        UpdateIndicator();
        UpdateItems();
        UpdateMutiple();
        PlayLevelup();
        // A blessing that is playing may hold the portrait.
        if (!App.WindowManager.IsShow(WindowConst.BlessPlayWindow))
            avatar = Blessings.HandleAvatarFromUIView(avatarParent);
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        Blessings.buyBlessAction = null;
        // If the portrait has since moved to another parent, it is left there.
        if (avatar?.Parent == avatarParent)
            Blessings.RevertAvatarToUIView(avatar);
    }

    /// <summary>
    /// With 10 ids offset ends at 6, so the last place, 3, reads id 9, the final one.
    /// </summary>
    public int GetBlessIdByIndex(int index) => BlessMgr.blessIds[index + offset];

    public void OnClickMultiple(int step)
    {
        // A step that would leave 1 to 10 changes nothing: at 10, a step of 1 gives 11 and is
        // refused.
        if (Blessings.curBlessNum + step is < 1 or > MostTimes)
            return;
        Blessings.curBlessNum += step;
        UpdateMutiple();
        PlayLevelup();
    }

    public void OnClickIndicator(int step)
    {
        // Needs at least four ids, since Math.Clamp throws when its maximum is below its minimum.
        offset = Math.Clamp(offset + step, 0, LastOffset);
        UpdateIndicator();
        UpdateItems();
        Statistic.BlessPage(step == 1, Blessings.GetScene());
    }

    public void OnClickCurrency() => GameUtils.OpenShop(ShopTabIndex.Ticket);

    void UpdateIndicator()
    {
        btnPrev.SetActive(offset > 0);
        btnNext.SetActive(offset < LastOffset);
    }

    void PlayLevelup() => blessItems.ForEach(item => item.PlayLevelup(Blessings.curBlessNum));

    void OnPricesChanged(object? _) => UpdateItems();

    void UpdateItems()
    {
        for (var i = 0; i < blessItems.Count; i++)
            blessItems[i].UpdateData(Blessings.GetBlessData(GetBlessIdByIndex(i)));
    }

    void UpdateMutiple()
    {
        var times = Blessings.curBlessNum;
        blessMultiple.Value = times.ToString();
        Grey(btnAdd, times == MostTimes);
        Grey(btnSub, times == 1);

        static void Grey(SceneObject button, bool grey)
        {
            if (grey)
                App.DisplayUtils.SetGray(button);
            else
                App.DisplayUtils.ClearColorMatrix(button);
        }
    }
}
