using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The tip that announces coins from a task at the player's seat.</summary>
public sealed class TaskAward : OverlayElement
{
    const float AwardTime = 2.7f,
        CoinDelay = 0.1f,
        CoinFlight = 0.8f;

    /// <summary>From the middle of the portrait to that of the tip.</summary>
    const float BesidePortrait = 224;

    /// <summary>At least so many coins fly, and fewer than the second number. Each begins with another frame of its turn.</summary>
    const int FewestCoins = 10,
        TooManyCoins = 15,
        CoinFrames = 8;

    public SceneObject GoldAwardTips = null!;
    public Text GoldAwardTipsLabel = null!;
    public ArtNumber GoldAwardTipsNum = null!;
    public Transform GoldFlyGrp = null!;

    public override void Reset() => ClearGoldAward();

    /// <summary>Announces the coins, and adds them to the balance that the player's seat shows.</summary>
    public void ShowGoldAwardTips(string text, long amount)
    {
        Log.Debug($"uuuu :: ShowGoldAwardTips :: {text} , {amount}");
        if (!IsCoinMatch)
        {
            ClearGoldAward();
            return;
        }
        GoldAwardTipsLabel.Value = text;
        GoldAwardTipsNum.SetText("+" + App.StringUtils.ConvertToChineseUnit(amount));
        if (
            Model?.partnerList?.FirstOrDefault(seat => seat.Uid == GameContext.Uid) is { } own
            && Overlay.seats.At(TableSeats.SeatOf(own.Uid)) is { } icon
        )
        {
            own.Coin += amount;
            GoldAwardTips.Transform.Position = icon.Transform.ToWorld(new Vector3(BesidePortrait, 0, 0));
        }
        Overlay.notices.Add(GoldAwardTips, NoticeRank.Action, AwardTime, ShowAward);
    }

    void ShowAward(bool on)
    {
        GoldAwardTips.SetActive(on);
        if (on)
            Overlay.seats.ShowBalances();
    }

    public void HideGoldAwardTips() => Overlay.notices.Withdraw(GoldAwardTips);

    public void ClearGoldAward()
    {
        HideGoldAwardTips();
        App.DisplayUtils.RemoveAllChild(GoldFlyGrp);
    }

    /// <summary>Coins fly one after another from the tip to the player's seat.</summary>
    public void PlayCoinFly()
    {
        App.AudioManager.PlaySound(AudioPath.CoinFly);
        for (int i = 0, count = Stage.Current.Random.Next(FewestCoins, TooManyCoins); i < count; i++)
        {
            var coin = GameUtils.GetEffect("coin_flip");
            coin.GetComponent<FrameAnimation>()!.Play(Stage.Current.Random.Next(CoinFrames), -1);
            coin.Transform.SetParent(GoldFlyGrp);
            coin.Transform.Position = GoldAwardTipsNum.Transform.Position;
            AddSequence(
                Stage
                    .Tweens.Sequence()
                    .AppendInterval(i * CoinDelay)
                    .Append(Tween.Move(coin.Transform, Overlay.seats.frontIcon.Transform.Position, CoinFlight))
                    .Set(() => GameUtils.RecycleEffect(coin))
            );
        }
    }
}
