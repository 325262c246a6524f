namespace Lumora.Client.Economy;

/// <summary>Puts the cards with something to claim first, and otherwise keeps the configured order.</summary>
public sealed class WelfareCenterItemDataCompare : IComparer<WelfareCenterItemData>
{
    public int Compare(WelfareCenterItemData? a, WelfareCenterItemData? b) => Rank(a!).CompareTo(Rank(b!));

    static (bool, int) Rank(WelfareCenterItemData card) => (card.rewardState != WelfareCenterRewardState.canGety, card.index);
}
