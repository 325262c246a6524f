namespace Lumora.Client.Login;

/// <summary>The games whose figures the player's profile shows.</summary>
public sealed partial class UserInfo
{
    /// <summary>So many games are taken from the hall's order as they come. Of those after them only the Sichuan games are.</summary>
    const int AnyGame = 4;

    /// <summary>The coin games of the player panel by their place, in the hall's order; each as decimal text.</summary>
    public Dictionary<int, string> GetGoldTypes()
    {
        var order = PlayerInfoMgr.Instance.loginData.sortConfig?.FirstOrDefault()?.hall_position ?? "";
        var all = order.Split(',', StringSplitOptions.RemoveEmptyEntries);
        string[] sichuan = [Id(GameType.TypeXueLiuChengHe), Id(GameType.TypeXueZhanDaoDi)];
        List<string> kept = [.. all.Take(AnyGame), .. all.Skip(AnyGame).Where(sichuan.Contains)];
        Add(GameType.TypeZhuoPaiTuiDaoHu);
        Add(GameType.TypeXueZhanDaoDi);
        Add(GameType.TYPE_CRAZYMJ);
        Add(GameType.TYPE_CRAZYMJ_BUXIPAI);
        if (GameUtils.IsHongZhongXiuliuTest())
        {
            if (GameUtils.IsAvailableGameType(GameType.TYPE_HONGZHONGXUELIU))
                Add(GameType.TYPE_HONGZHONGXUELIU);
            // The rooms are known when the lobby has loaded them; they are not worth waiting for here.
            if (GameUtils.IsAvailableGameType(GameType.TYPE_HONGZHONGXUELIU_BXP))
                ConfigCenter.Instance.GetHomeConfigByMainCategory(
                    ConfigConst.HomeConfig,
                    (int)GameType.TYPE_HONGZHONGXUELIU_BXP,
                    rooms =>
                    {
                        if (rooms.homeList is { Count: > 0 })
                            Add(GameType.TYPE_HONGZHONGXUELIU_BXP);
                    }
                );
        }
        return kept.Select((type, index) => (type, index)).ToDictionary(pair => pair.index, pair => pair.type);

        void Add(GameType type)
        {
            if (!kept.Contains(Id(type)))
                kept.Add(Id(type));
        }

        static string Id(GameType type) => type.ToString("D");
    }
}
