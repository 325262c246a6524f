/*
 * Runs the result sheet's effects, starting from PlayResultEffect. It resets the sky group and the
 * hint, and goes on only if effects are enabled in local storage. One effect is then chosen by the
 * sign of myMoney, the hint starts to blink, and the coins wait until AnimationTime has passed.
 * Sky effects, coins and portrait frames all go through Play, which places them in their parent's
 * local coordinates.
 */
using System.Numerics;

namespace Lumora.Client.TableUi;

// Sparks or a cloud over the sheet, and coins that fly between the portraits.
public abstract partial class VideoResultWindow
{
    const float EffectScale = 1.66f,
        FlightTime = 0.8f,
        CoinDelay = 0.1f,
        CoinScale = 0.17f,
        FrameScale = 0.45f,
        HintBlinkTime = 1.1f;

    /// <summary>So many coins fly to a portrait, or a few more. Each begins with another frame of its turn.</summary>
    const int FewestCoins = 10,
        MoreCoins = 5,
        CoinFrames = 8;

    public Transform skyGroup = null!;
    public CanvasGroup pressHint = null!;

    protected override void PlayResultEffect()
    {
        ShowResultWord();
        App.DisplayUtils.RemoveAllChild(skyGroup);
        // An earlier blink can leave the hint half faded; with effects off it must stay fully
        // visible.
        pressHint.Alpha = 1;
        if (!App.LocalStorage.GetBool(LocalStorageKey.EffectEnable))
            return;
        PlayEffect();
        AddSequence(
            Stage
                .Tweens.Sequence()
                .Append(Tween.FadeGroup(pressHint, 0, HintBlinkTime))
                .Append(Tween.FadeGroup(pressHint, 1, HintBlinkTime))
                .Loop()
        );
        // The portraits' positions are final only after the window has opened.
        AddSequence(Stage.Tweens.Sequence().AppendInterval(AnimationTime).AppendCallback(FlyCoins));
    }

    protected virtual void PlayEffect()
    {
        // Zero is not below zero, so a round that changed nothing gets the winning effects.
        if (myMoney < 0)
        {
            PlayInSky("wuyun", new(-390, 84, 0), loops: true);
            return;
        }
        PlayInSky("jiesuanbaodian", new(275, 102, 0), loops: false);
        PlayInSky("phoenixLizi", new(-520, 34, 0), loops: true);
    }

    protected void PlayInSky(string name, Vector3 place, bool loops) => Play(name, skyGroup, place, EffectScale * FrameScale, loops);

    /// <summary>
    /// Only an effect that plays once recycles itself on completion; whoever starts a looping one
    /// must see to its removal.
    /// </summary>
    static Transform Play(string name, Transform parent, Vector3 place, float scale, bool loops, int firstFrame = 0)
    {
        var effect = GameUtils.GetEffect(name);
        effect.Transform.SetParent(parent);
        effect.Transform.LocalPosition = place;
        effect.Transform.LocalScale = new(scale, scale, 1);
        var frames = effect.GetComponent<FrameAnimation>()!;
        if (!loops)
            frames.onCompleteEvent.AddListener(() => GameUtils.RecycleEffect(effect));
        frames.Play(firstFrame, loops ? -1 : 1);
        return effect.Transform;
    }

    void FlyCoins()
    {
        // Coins fly only between the local player and shares of the opposite sign: with +300
        // against -300, 0 and +200, only the first pays into rows[0]. At zero nothing flies.
        foreach (var share in round.Shares.Where(share => myMoney != 0 && Math.Sign(share.Coins) == -Math.Sign(myMoney)))
            if (RowOf(share.Uid) is { } other)
                PlayCoinFly(myMoney > 0 ? other : rows[0], myMoney > 0 ? rows[0] : other);
    }

    void PlayCoinFly(ResultRow from, ResultRow to)
    {
        App.AudioManager.PlaySound(AudioPath.CoinFly);
        // Next excludes its bound, so 10 to 14 coins fly; the fourteenth leaves after 1.3 s and
        // lands at 2.1 s.
        var count = FewestCoins + Stage.Current.Random.Next(MoreCoins);
        for (var i = 0; i < count; i++)
        {
            var coin = Play("coin_flip", board, PlaceOf(from), CoinScale, loops: true, Stage.Current.Random.Next(CoinFrames));
            // Copied per pass, because the callback runs after the loop has changed i. The frame
            // thus plays once per flight, when the first coin lands.
            var first = i == 0;
            AddSequence(
                Stage
                    .Tweens.Sequence()
                    .AppendInterval(CoinDelay * i)
                    .Append(Tween.MoveLocal(coin, PlaceOf(to), FlightTime))
                    .Set(() => GameUtils.RecycleEffect(coin.Object))
                    .AppendCallback(() =>
                    {
                        if (first)
                            PlayAvatarFramEff(to);
                    })
            );
        }
    }

    void PlayAvatarFramEff(ResultRow row) =>
        Play("resultEff_effect_3", board, PlaceOf(row), FrameScale * (row == rows[0] ? 1.3f : 1), loops: false);

    /// <summary>
    /// Portraits sit under other parents, so their world position is converted for children of the
    /// board.
    /// </summary>
    Vector3 PlaceOf(ResultRow row) => board.ToLocal(row.avatar.Transform.Position);
}
