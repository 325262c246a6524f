using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Lobby;

/// <summary>What each recorded player was offered, and a pointer on what they chose. None of it takes a press.</summary>
public sealed partial class RecordWindow
{
    /// <summary>For <see cref="HideActionPanel"/>: the seat took no action that could be pointed at.</summary>
    const int NoAction = -1;

    /// <summary>With this in place of an offer an action panel shows only its cancel button.</summary>
    const int CancelOnly = 0;
    const float PointerTime = 0.4f,
        KongChoiceDelay = 0.3f;

    /// <summary>From a button's middle to the hand that points at it. It is nearer to the middle of the button to pass.</summary>
    const float PointerRight = 56,
        PointerRightOfPass = 6,
        PointerBelow = 49;

    public ActionSelectView asPanelFront = null!,
        asPanelLeft = null!,
        asPanelTop = null!,
        asPanelRight = null!;
    public CardsSelectView csPanelFront = null!,
        csPanelLeft = null!,
        csPanelTop = null!,
        csPanelRight = null!;

    /// <summary>The pointing hand.</summary>
    public SceneObject handler = null!;

    Sequence? pointing,
        kongChoice;

    ActionSelectView? ActionPanelOf(Direction seat) => BySeat(seat, asPanelFront, asPanelRight, asPanelTop, asPanelLeft);

    CardsSelectView? ChoicePanelOf(Direction seat) => BySeat(seat, csPanelFront, csPanelRight, csPanelTop, csPanelLeft);

    static T? BySeat<T>(Direction seat, params ReadOnlySpan<T> panels)
        where T : class => seat is >= Direction.Front and <= Direction.Left ? panels[seat - Direction.Front] : null;

    public void Reset()
    {
        Cancel(ref kongChoice);
        OnHideActionPanel();
        HideChoices();
    }

    // ---- actions ----

    public void ShowActionPanel(Direction dir, Push_Desk_ActionPickupInfo? data)
    {
        if (data != null)
            OpenActionPanel(dir, data);
    }

    void OpenActionPanel(Direction seat, object offer)
    {
        if (ActionPanelOf(seat) is not { } panel)
            return;
        // Hiding an earlier choice's pointer must not hide this offer.
        if (pointing != null)
            OnHideActionPanel();
        panel.Object.SetActive(true);
        panel.Open([offer]);
    }

    /// <summary>Points at the action that the seat took, then hides the panels; without an action it hides them at once.</summary>
    public void HideActionPanel(Direction dir, int type)
    {
        if (ActionPanelOf(dir) is not { Object.ActiveSelf: true } panel)
            return;
        if (type < 0)
        {
            OnHideActionPanel();
            return;
        }
        var passes = type == (int)ActionType.Unknown;
        var button = passes && panel.btnPass.Object.ActiveSelf ? panel.btnPass : panel.GetBtnByAction(type);
        if (button == null)
            return;
        var place = handler.Transform.Parent!.ToLocal(button.Transform.Position);
        handler.Transform.LocalPosition = new(place.X + (passes ? PointerRightOfPass : PointerRight), place.Y - PointerBelow, 0);
        handler.SetActive(button.Object.ActiveSelf);
        Schedule(ref pointing, PointerTime, OnHideActionPanel);
    }

    public void HideAllActionPanel()
    {
        for (var seat = Direction.Front; seat <= Direction.Left; seat++)
            HideActionPanel(seat, NoAction);
    }

    void OnHideActionPanel()
    {
        Cancel(ref pointing);
        handler.SetActive(false);
        for (var seat = Direction.Front; seat <= Direction.Left; seat++)
            ActionPanelOf(seat)!.Object.SetActive(false);
    }

    // ---- choices of tiles ----

    /// <summary>Shows the kinds that the seat could declare a kong of; in play, after the pointer has been seen on the kong button.</summary>
    public void ShowKongChoice(Direction seat, IEnumerable<int> kinds, bool atOnce)
    {
        Bean_Desk_SelectCardInfo[] choices =
        [
            .. kinds.Select(cid => new Bean_Desk_SelectCardInfo { SidList = { new Bean_Desk_SelectCardId { Cid = cid } } }),
        ];
        if (choices.Length == 0)
            return;
        if (atOnce)
            Show();
        else
            Schedule(ref kongChoice, KongChoiceDelay, Show);

        void Show()
        {
            Log.Debug($"多杠选择 {seat}");
            ShowCardSelectPanel(seat, choices);
        }
    }

    public void ShowCardSelectPanel(Direction dir, IReadOnlyList<Bean_Desk_SelectCardInfo> cardsInfo)
    {
        handler.SetActive(false);
        HideChoices();
        if (ChoicePanelOf(dir) is not { } panel)
            return;
        panel.Object.SetActive(true);
        panel.ShowActionCards(cardsInfo, null);
        if (cardsInfo.Count > 1)
            OpenActionPanel(dir, CancelOnly);
    }

    public void HideCardSelectPanel()
    {
        Cancel(ref kongChoice);
        HideChoices();
        Log.Debug("隐藏多杠选择");
        View?.HideActionSelectPanel();
    }

    void HideChoices()
    {
        for (var seat = Direction.Front; seat <= Direction.Left; seat++)
            ChoicePanelOf(seat)!.Object.SetActive(false);
    }

    // ---- positions ----

    /// <summary>Puts a seat's panel beside its portrait; the local player's lies at the lower left.</summary>
    void InitActionPanel(Direction dir)
    {
        var panel = ActionPanelOf(dir)!.Transform;
        var icon = IconPlace(dir, panel);
        var (left, bottom) = (-ScreenWidth / 2, -App.DeviceManager.GetScreenHeight() / 2);
        panel.LocalPosition = dir switch
        {
            Direction.Front => new(left + 249, bottom + 235, 0),
            Direction.Right => new(icon.X - 670, icon.Y + 1, 0),
            Direction.Top => new(left + 344, icon.Y - 10, 0),
            _ => new(icon.X + 96, icon.Y + 1, 0),
        };
    }

    void InitCardSelectPanel(Direction dir)
    {
        var panel = ChoicePanelOf(dir)!.Transform;
        var icon = IconPlace(dir, panel);
        panel.LocalPosition = dir switch
        {
            Direction.Front => new(50, -120, 0),
            Direction.Right => new(icon.X - 290, icon.Y, 0),
            Direction.Top => new(0, icon.Y - 10, 0),
            _ => new(icon.X + 116, icon.Y, 0),
        };
    }

    static Vector3 IconPlace(Direction seat, Transform panel) =>
        Overlay?.seats.At(seat) is { } icon ? panel.Parent!.ToLocal(icon.Transform.Position) : default;
}
