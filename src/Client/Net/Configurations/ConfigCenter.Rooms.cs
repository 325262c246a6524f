/*
 * Builds the room list of one game type in two steps. GetRooms loads and filters the room table,
 * then CheckAddRule joins the coin rules by serverId where the type needs them. The result comes
 * through a callback, at once when the configurations are cached and otherwise after they arrive.
 */
namespace Lumora.Client.Net;

/// <summary>
/// The coin rooms of a game type, with their rules. The methods also take the configuration's name, as downloaded code passes it, but
/// there is only one configuration of each.
/// </summary>
public sealed partial class ConfigCenter
{
    /// <summary>
    /// Matches the room's category and drops unavailable game types; GetHomeConfigByCategory
    /// matches the subType alone.
    /// </summary>
    public void GetHomeConfigByMainCategory(string configName, int type, Action<BeanHomeInfo> resDelegate) =>
        GetRooms(type, room => room.category == type && GameUtils.IsAvailableGameType((GameType)room.subType), resDelegate);

    public void GetHomeConfigByCategory(string configName, CategoryInfo info, Action<BeanHomeInfo> resDelegate)
    {
        Log.Debug($"testSubType GetHomeConfigByCategory {info.subType}");
        GetRooms(info.subType, room => room.subType == info.subType, resDelegate);
    }

    void GetRooms(int type, Func<BeanHomeDetail, bool> fits, Action<BeanHomeInfo> resDelegate) =>
        GetConfigByName(
            ConfigConst.HomeConfig,
            text =>
            {
                // Without a "data" list the caller's callback is not run at all.
                if (Json.Parse<BeanHomeRes>(text)?.data is not { } all)
                    return;
                var rooms = new BeanHomeInfo
                {
                    category = GameUtils.ConvertGameType(type),
                    subType = type,
                    homeList = [.. all.Where(fits)],
                };
                CheckAddRule(type, rooms, resDelegate);
            }
        );

    /// <summary>Attaches each room's coin rule, for the game types whose rooms differ in their rules.</summary>
    public void CheckAddRule(int type, BeanHomeInfo info, Action<BeanHomeInfo> resDelegate)
    {
        // Other types get their rooms straight away, without loading the rules.
        if (type != (int)GameType.TYPE_GUOHU100 && !GameUtils.IsCrazyMjType(type))
        {
            resDelegate(info);
            return;
        }
        Log.Debug("czmjrule :: GetHomeConfig - 11");
        GetGoldRuleConfigByCategory(
            ConfigConst.gold_rule_config,
            type,
            rules =>
            {
                if (info.homeList != null && rules.goldRuleList != null)
                    foreach (var room in info.homeList)
                        if (rules.goldRuleList.FindLast(rule => rule.serverId == room.serverId) is { } own)
                            room.goldRule = own;
                resDelegate(info);
            }
        );
    }

    public void GetGoldRuleConfigByCategory(string configName, int type, Action<BeanGoldRuleInfo> resDelegate)
    {
        // Converted before the lambda captures it, so both the filter and the returned category
        // use the converted type.
        type = GameUtils.ConvertGameType(type);
        GetConfigByName(
            ConfigConst.gold_rule_config,
            text =>
            {
                // An empty list still calls back, with no rules; a missing one does not, and then
                // CheckAddRule delivers no rooms either.
                if (Json.Parse<BeanGoldRuleRes>(text)?.data is { } all)
                    resDelegate(new() { category = type, goldRuleList = all.FindAll(rule => rule.category == type) });
            }
        );
    }
}
