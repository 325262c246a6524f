namespace Lumora.Client.TableUi;

/// <summary>The effects on a portrait: a frame for an open hand, and a short one for going broke.</summary>
public sealed class AvatarSpineFrame : BaseBehaviour
{
    const float BrokeTime = 2;

    public SceneObject frameObject = null!,
        BrokeEff = null!;

    Sequence? broke;

    public void ShowFrame() => frameObject.SetActive(true);

    public void HideFrame() => frameObject.SetActive(false);

    public void ShowAvatarBrokeEff()
    {
        BrokeEff.SetActive(true);
        Transform.SetAsLast();
        broke?.Kill();
        broke = Stage.Tweens.Sequence().AppendInterval(BrokeTime).Set(() => BrokeEff.SetActive(false));
        AddSequence(broke);
    }
}
