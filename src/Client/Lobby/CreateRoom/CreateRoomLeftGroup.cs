/*
 * Lists the games as tabs and picks the one to open with: Init takes the stored index, and
 * SelectType may then override it with a requested game.
 */
namespace Lumora.Client.Lobby;

/// <summary>The games of the create window. It opens on the game of the last room created.</summary>
public sealed class CreateRoomLeftGroup : GameColumn<CreateRoomLeftItem>
{
    [CalledByPatches]
    public CreateRoomLeftItem CurTapItem => tapItems[showIndex];

    /// <summary>Selects the remembered tab and slides it into view.</summary>
    public void Init()
    {
        // A missing or out-of-range index leaves showIndex as it was.
        if (App.LocalStorage.GetInt(LocalStorageKey.CreateRoomIndex, -1) is >= 0 and var stored && stored < tapItems.Count)
            showIndex = stored;
        var target = SelectedDepth;
        // Starts up to gap short of the target and slides the rest: a target of 300 with a gap of
        // 10 goes from 290 to 300.
        scrollerGroup.AnchoredPosition = new(0, Math.Max(0, target - gap));
        if (target > 0)
            AddSequence(Stage.Tweens.Play(Tween.MoveAnchored(scrollerGroup, new(0, target), 0.5f)));
        UpdateUI();
    }

    public void SelectType(GameType type)
    {
        if (IndexOf(type) is >= 0 and var index)
            Select(index);
    }

    /// <summary>
    /// The order matters: the remembered choice is stored as an index, so moving an entry makes it
    /// point at another game.
    /// </summary>
    protected override GameType[] ListGames() =>
        [
            GameType.TypeTuiDaoHu,
            GameType.TypeZhuoPaiTuiDaoHu,
            GameType.TypeChaoShan,
            GameType.Type100,
            GameType.TypeHongZhong,
            GameType.TypeHuiZhouZhuangBuHua,
            GameType.TypeHuiZhouZhuangGuiPai,
            GameType.TypeBaiDaJiHu,
        ];

    protected override void Draw(CreateRoomLeftItem tab, GameType type, int index) => tab.SetSelect(type, index == showIndex);
}
