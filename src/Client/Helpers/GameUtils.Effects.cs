/*
 * Builds frame animations by name from a table of picture counts and rates, and shows the bell at
 * a player's seat. GetEffect makes a new object on each call, and RecycleEffect destroys it
 * instead of keeping it for reuse. The bell comes from a 3D template: the wind is turned into a
 * direction as the local player sees it, and a delayed callback places the bell there.
 */
using System.Numerics;

namespace Lumora.Client.Helpers;

/// <summary>Frame effects, and the golden bell of a shielded player.</summary>
public static partial class GameUtils
{
    /// <summary>
    /// Pictures must match the numbered images of the effect, counted from 0; Rate is pictures per
    /// second.
    /// </summary>
    static readonly (string Name, int Pictures, int Rate)[] frameEffects =
    [
        ("ScmjCardHuEff", 12, 12),
        ("effect_peng", 14, 14),
        ("effect_BtnCircle", 11, 12),
        ("effect_hu_3", 16, 16),
        ("effect_hu_1", 10, 10),
        ("effect_tip_peng", 8, 10),
        ("effect_tip_hu", 10, 8),
        ("effect_fx_gj", 14, 12),
        ("effect_fx_pt", 15, 12),
        ("effect_gj_circle", 14, 12),
        ("effect_pt_circle", 8, 12),
        ("hulizi", 8, 24),
        ("coin_flip", 8, 10),
        ("resultEff_effect_3", 8, 10),
        ("jiesuanbaodian", 8, 12),
        ("phoenixLizi", 16, 12),
        ("wuyun", 12, 12),
        ("emoji_3", 10, 13),
        ("emoji_4", 10, 21),
        ("kaimalizi", 10, 11),
        ("haoyoufangzhongma2", 10, 11),
        ("cardEff", 11, 12),
        ("HuPaiEffect", 16, 16),
    ];

    /// <summary>Builds a new frame animation object for the named effect.</summary>
    public static SceneObject GetEffect(string name)
    {
        var made = new SceneObject(name);
        var animation = made.AddComponent<FrameAnimation>();
        animation.showImage = made.AddComponent<Image>();
        // Lets presses through to whatever lies beneath the effect.
        made.AddComponent<CanvasGroup>().BlocksPresses = false;
        // An unknown effect is an empty one.
        var (_, pictures, rate) = frameEffects.FirstOrDefault(effect => effect.Name == name, (Name: name, Pictures: 0, Rate: 20));
        animation.spriteList = [.. Enumerable.Range(0, pictures).Select(i => $"effect/{name}/{name}_{i}")];
        // For effect_tip_hu, 10 pictures at rate 8, this gives 0.125 and the paths end in _0 to
        // _9. The fallback rate of 20 keeps the division finite.
        animation.rateTime = 1f / rate;
        return made;
    }

    public static void RecycleEffect(SceneObject? eff)
    {
        if (eff.IsAlive())
            eff!.Destroy();
    }

    public static void ShowJinZhongZhaoByWind(Wind wind, float delay)
    {
        // Without a table, or with nobody at that wind, nothing is scheduled.
        if (Table is not { } table || table.GetPartnerInfoByWind(wind) is not { } partner)
            return;
        var direction = table.GetPlayerRelativeDirection(partner.Uid);
        Log.Debug($"播放金钟罩特效 Direction:{direction}");
        ShowJinZhongZhaoByDirection(direction, delay);
    }

    public static void ShowJinZhongZhaoByDirection(Direction direction, float delay) =>
        Stage
            .Current.Tweens.Sequence()
            .AppendInterval(delay)
            .AppendCallback(() =>
            {
                // Looked up only after the delay, since the view may have gone or changed while
                // the sequence waited.
                if (View?.gameAniView is not { } effects)
                    return;
                if (AssetBundleMgr.Instance.LoadAsset<Template>(AssetBundleName.JinZhongZhao3D, AssetBundlePath.JZZ3D) is not { } bell)
                    return;
                // On the effect layer, so that the flat table shows it too. The bell removes itself.
                bell.Instantiate(effects.ui).Transform.LocalPosition = direction switch
                {
                    Direction.Front => new(0, -20, 0),
                    Direction.Right => new(380, 50, 0),
                    Direction.Top => new(0, 220, 0),
                    Direction.Left => new(-380, 50, 0),
                    _ => Vector3.Zero,
                };
                // Reached only once a bell has been placed; both early returns leave the effect
                // camera alone.
                effects.StartShowEffectCamera();
            });
}
