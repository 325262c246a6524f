namespace Lumora.Client.Table;

/// <summary>A tile of the local hand.</summary>
public interface IFrontCard : ITingCard
{
    void MaskCard(bool flag);
    Bean_Card_HandCardInfo? GetCardInfo();
    SceneObject? GetObject();
}
