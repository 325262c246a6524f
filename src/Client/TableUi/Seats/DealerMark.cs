using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The dealer's mark: a small one at the portrait, and a large one that flies there when another player deals.</summary>
public sealed class DealerMark : OverlayElement
{
    /// <summary>How long the first dealer's mark takes to its place.</summary>
    public const float FirstFlight = GrowTime + RestTime + FlyTime;

    const float LargeScale = 1.5f,
        SmallScale = 0.5f,
        GrowTime = 0.2f,
        RestTime = 0.3f,
        FlyTime = 0.4f;

    static readonly Vector3 atPortrait = new(26, 39, 0),
        atTopPortrait = new(36, 22, 0), // lower, since the top seat stands close to the window's edge
        belowMiddle = new(0, -100, 0),
        hidden = new(0, 0, 1);

    /// <summary>The large mark.</summary>
    public Transform DealerImg = null!;

    /// <summary>The small mark.</summary>
    public Transform DealerSImg = null!;

    Sequence? flight;

    /// <summary>The small mark's place; none before the dice are thrown.</summary>
    Vector3? Place
    {
        get
        {
            if (Model is not { diceInfo: { } dice } table)
                return null;
            var direction = table.GetPlayerRelativeDirection(dice.DealerUid);
            return Overlay.seats.At(direction) is { } seat
                ? seat.Transform.LocalPosition + (direction == Direction.Top ? atTopPortrait : atPortrait)
                : null;
        }
    }

    public override void Reset()
    {
        flight?.Kill();
        DealerImg.LocalScale = hidden;
        DealerImg.LocalPosition = belowMiddle;
        DealerSImg.Object.SetActive(false);
    }

    public override void FitScreen()
    {
        if (DealerSImg.Object.ActiveSelf)
            Show();
    }

    /// <summary>Shows the small mark at the dealer's portrait.</summary>
    public void Show()
    {
        var place = Place;
        DealerSImg.Object.SetActive(place != null && !IsLevel);
        if (place is { } known)
            DealerSImg.LocalPosition = known;
    }

    /// <summary>The first dealer's mark grows in the middle before it flies; later it goes from one dealer to the next.</summary>
    public void FlyToDealer(long dealerUid, long lastDealerUid)
    {
        if (IsLevel)
            return;
        if (dealerUid == lastDealerUid)
        {
            Show();
            return;
        }
        flight?.Kill();
        flight = Stage.Tweens.Sequence();
        if (lastDealerUid == 0)
        {
            App.AudioManager.PlaySound(AudioPath.Zhuang);
            DealerImg.LocalScale = hidden;
            DealerImg.LocalPosition = belowMiddle;
            flight.Append(Tween.Scale(DealerImg, LargeScale, GrowTime).With(Eases.InSine)).AppendInterval(RestTime);
        }
        else
        {
            DealerImg.LocalScale = new(SmallScale);
            if (Model?.GetPlayerRelativeDirection(lastDealerUid) is { } last && Overlay.seats.At(last) is { } seat)
                DealerImg.LocalPosition = seat.Transform.LocalPosition + atPortrait;
        }
        Log.Debug("定庄动画");
        DealerSImg.Object.SetActive(false);
        if (Place is { } target)
            flight
                .Append(Tween.MoveLocal(DealerImg, target, FlyTime).With(Eases.InSine))
                .Join(Tween.Scale(DealerImg, SmallScale, FlyTime).With(Eases.InSine));
        flight.Set(() =>
        {
            DealerImg.LocalScale = hidden;
            Show();
        });
        AddSequence(flight);
    }
}
