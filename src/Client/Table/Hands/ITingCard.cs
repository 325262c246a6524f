namespace Lumora.Client.Table;

/// <summary>A tile that can carry the marks of a ready hand.</summary>
public interface ITingCard
{
    void SetTingArrowKind(BestChoose type);
    void SetTingArrowVisible(bool visible);
    bool ShowsTingArrow { get; }
    bool GetIsMask();
    void SetTingFanKind(int fan);
    void SetTingFanVisible(bool visible);
    int GetCardCid();
}
