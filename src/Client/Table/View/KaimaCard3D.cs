using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Client.Table;

/// <summary>Reveals one horse tile on the 3D table: turns it over, then adds its tag and the light of a hit or a loss.</summary>
public sealed class KaimaCard3D : BaseBehaviour
{
    const float TurnTime = 0.3f,
        Height = 0.09f;
    static readonly Vector3 faceDown = new(90, 0, 0);

    /// <summary>Lies face down beside this object; its group gives it back to the pool.</summary>
    [SetByCode]
    public BaseCard3D card = null!;

    HorseTag? tag;

    /// <param name="cardInfo">The horse.</param>
    /// <param name="showParticle">A hit or a loss shines.</param>
    /// <param name="num">1 to 3 for a horse that is owed to a win that the seat let pass; any other number shows no tag.</param>
    public void SetData(KaimaCardInfo cardInfo, bool showParticle, int num)
    {
        card.SetMeshByCid(cardInfo.Cid);
        var tile = card.Transform;
        var place = tile.LocalPosition;
        AddSequence(
            Stage
                .Tweens.Play(new Tween(tile, TurnTime, () => Turn).With(Eases.Linear))
                .Set(() =>
                {
                    if (num is >= 1 and <= 3)
                        AddTag(num);
                    card.Edge = cardInfo.hit == DisplayCardEnum.HorseHit ? 1 : 0; // still to be told from the others when the light is gone
                })
                .AppendCallback(() =>
                {
                    if (showParticle && cardInfo.hit != DisplayCardEnum.HorseMiss)
                        Shine(place, cardInfo.hit);
                })
        );

        // About its long axis, so that it does not touch its neighbour.
        void Turn(float part)
        {
            tile.LocalPosition = place + new Vector3(0, Height * MathF.Sin(MathF.PI * part), 0);
            tile.LocalRotation =
                part < 1 ? Space.Angles(Space.Turn(faceDown) * Matrix4x4.CreateRotationZ(MathF.PI * part)) : new(-90, 0, 180);
        }
    }

    /// <summary>Releases the tile before it returns to the pool.</summary>
    public void Clear()
    {
        ClearSequences();
        tag?.Object.Destroy();
        tag = null;
    }

    void AddTag(int number)
    {
        tag = new SceneObject("tag", card.Transform).AddComponent<HorseTag>();
        tag.SetNumber(number);
        tag.Place();
        App.DisplayUtils.SetLayerRecusively(tag.Object, card.Object.Layer);
    }

    void Shine(Vector3 place, DisplayCardEnum hit)
    {
        var effect = new SceneObject("effect", Transform) { Layer = card.Object.Layer }.AddComponent<EffectModel>();
        effect.Transform.LocalPosition = place;
        effect.Clip = hit == DisplayCardEnum.HorseHit ? "horse-win" : "horse-lose";
    }
}
