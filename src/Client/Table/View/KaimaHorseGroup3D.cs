using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Client.Table;

public enum DisplayCardEnum { HorseHit = 1, HorseLose, HorseMiss }

/// <summary>A horse tile and what it brought.</summary>
public sealed record KaimaCardInfo(int Cid, DisplayCardEnum hit);

/// <summary>A seat's horse tiles, in its corner: they lie on their faces until the round is over.</summary>
public sealed class KaimaHorseGroup3D : BaseBehaviour
{
    const float Step = 0.136f, Row = 0.08f, Scale = 1.2f, TurnTime = 0.3f;
    const int Few = 2;

    readonly List<BaseCard3D> cards = [];

    public Direction direction;

    /// <summary>A hit or a loss shines.</summary>
    public bool showParticle = true;

    public void SetData(IReadOnlyList<KaimaCardInfo> horses)
    {
        Clear();
        // One game shows all of them, the others the first two.
        var all = TableNow.Model?.homeInfo?.Category == (int)GameType.TYPE_GUOHU100;
        var count = all ? horses.Count : Math.Min(Few, horses.Count);
        for (var i = 0; i < count; i++) Turn(Add(GetPlace(i, count)), horses[i]);
    }

    public void Clear()
    {
        ClearSequences();
        foreach (var card in cards) CardManager.Instance.RecycleCard3D(card);
        cards.Clear();
        App.DisplayUtils.RemoveAllChild(Transform);
    }

    Vector3 GetPlace(int i, int count)
    {
        var side = direction is Direction.Left or Direction.Right;
        if (!side || count <= 3) return new(((count - 1) / 2f - i) * Step, 0, 0);
        return i < 2 ? new((0.5f - i) * Step, 0, Row) : new(((count - 3) / 2f - (i - 2)) * Step, 0, -Row);
    }

    BaseCard3D Add(Vector3 place)
    {
        var card = CardManager.Instance.BuildCard3d(false);
        card.Transform.SetParent(Transform);
        card.Transform.LocalPosition = place;
        card.Transform.LocalRotation = new(90, 0, 0);
        card.Transform.LocalScale = new(Scale);
        card.SetLayer(LayerTag.Card);
        cards.Add(card);
        return card;
    }

    void Turn(BaseCard3D card, KaimaCardInfo horse)
    {
        card.SetMeshByCid(horse.Cid);
        var t = card.Transform;
        var place = t.LocalPosition;
        var up = place + new Vector3(0, 0.09f, 0);
        AddSequence(Stage.Tweens.Sequence()
            .Append(Tween.MoveLocal(t, up, TurnTime / 2)).Join(Tween.Rotate(t, new(0, 0, 180), TurnTime / 2).With(Eases.Linear))
            .Append(Tween.MoveLocal(t, place, TurnTime / 2)).Join(Tween.Rotate(t, new(-90, 0, 180), TurnTime / 2).With(Eases.Linear))
            .AppendCallback(() => Shine(place, horse.hit)));
    }

    void Shine(Vector3 place, DisplayCardEnum hit)
    {
        if (!showParticle || hit == DisplayCardEnum.HorseMiss) return;
        var effect = new SceneObject("effect", Transform).AddComponent<EffectModel>();
        effect.Transform.LocalPosition = place;
        effect.Clip = hit == DisplayCardEnum.HorseHit ? "horse-win" : "horse-lose";
    }
}
