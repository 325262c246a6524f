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
    readonly List<HorseTag> tags = [];

    public Direction direction;

    /// <summary>A hit or a loss shines.</summary>
    public bool showParticle = true;

    public void SetData(IReadOnlyList<KaimaCardInfo> horses)
    {
        Clear();
        // One game shows all of them, the others the first two.
        var all = TableNow.Model?.homeInfo?.Category == (int)GameType.TYPE_GUOHU100;
        var count = all ? horses.Count : Math.Min(Few, horses.Count);
        for (var i = 0; i < count; i++) Turn(Add(GetPlace(i, count)), horses[i], i + 1 - Few);
    }

    public void Clear()
    {
        ClearSequences();
        foreach (var tag in tags) tag.Object.Destroy();
        tags.Clear();
        foreach (var card in cards) CardManager.Instance.RecycleCard3D(card);
        cards.Clear();
        App.DisplayUtils.RemoveAllChild(Transform);
    }

    Vector3 GetPlace(int i, int count)
    {
        var side = direction is Direction.Left or Direction.Right;
        if (!side || count <= 3) return new(((count - 1) / 2f - i) * Step, 0, 0);
        var aside = direction == Direction.Right ? -2 * Row : 0; // the portrait of the seat opposite covers the first row else
        return i < 2 ? new((0.5f - i) * Step, 0, aside + Row) : new(((count - 3) / 2f - (i - 2)) * Step, 0, aside - Row);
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

    /// <summary>The horses after the usual ones are owed to wins that the seat let pass.</summary>
    void AddTag(BaseCard3D card, int number)
    {
        var tag = new SceneObject("tag", card.Transform).AddComponent<HorseTag>();
        tag.SetNumber(number);
        tag.Place();
        App.DisplayUtils.SetLayerRecusively(tag.Object, card.Object.Layer);
        tags.Add(tag);
    }

    void Turn(BaseCard3D card, KaimaCardInfo horse, int number)
    {
        card.SetMeshByCid(horse.Cid);
        var t = card.Transform;
        var place = t.LocalPosition;
        var up = place + new Vector3(0, 0.09f, 0);
        AddSequence(Stage.Tweens.Sequence()
            .Append(Tween.MoveLocal(t, up, TurnTime / 2)).Join(Tween.Rotate(t, new(0, 0, 180), TurnTime / 2).With(Eases.Linear))
            .Append(Tween.MoveLocal(t, place, TurnTime / 2)).Join(Tween.Rotate(t, new(-90, 0, 180), TurnTime / 2).With(Eases.Linear))
            .AppendCallback(() =>
            {
                if (number > 0) AddTag(card, number);
                card.Edge = horse.hit == DisplayCardEnum.HorseHit ? 1 : 0; // still to be told from the others when the light is gone
                Shine(place, horse.hit);
            }));
    }

    void Shine(Vector3 place, DisplayCardEnum hit)
    {
        if (!showParticle || hit == DisplayCardEnum.HorseMiss) return;
        var effect = new SceneObject("effect", Transform).AddComponent<EffectModel>();
        effect.Transform.LocalPosition = place;
        effect.Clip = hit == DisplayCardEnum.HorseHit ? "horse-win" : "horse-lose";
    }
}
