namespace Lumora.Client.Platform;

/// <summary>The ad SDK of an iPhone, which loads rewarded videos by itself. On Android the host plays them instead.</summary>
public interface IAdSdk
{
    void SetListener(RewardVideoListener listener);
    void AddPlacements(IReadOnlyList<string?> placementIds);
    bool IsReady(string? placementId);
    void Show(string? placementId);
}
