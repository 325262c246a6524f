using System.Text.Json.Nodes;

namespace Lumora.Client.Net;

/// <summary>
/// Two facts that features ask for at once, before a configuration could be loaded: whether a crazy game is played with only the 1 and 9
/// of the characters ("yijiuwan"), and whether the new-year skin is shown.
/// </summary>
public sealed class SpecialConfigMgr : Singleton<SpecialConfigMgr>
{
    /// <summary>The new year's row among the activities.</summary>
    public const int NewYearID = 10;

    readonly Dictionary<GameType, bool> yijiuwanDict = [];
    ActivityVO? newyearActivity;

    public void Init()
    {
        InitYijiuwan(GameType.TYPE_CRAZYMJ);
        InitYijiuwan(GameType.TYPE_CRAZYMJ_BUXIPAI);
        InitNewYear();
    }

    /// <summary>Reads the flag of a game type; the first value obtained is kept.</summary>
    public void InitYijiuwan(GameType type) =>
        ConfigCenter.Instance.GetGoldRuleConfigByCategory(
            ConfigConst.gold_rule_config,
            (int)type,
            rules => yijiuwanDict.TryAdd(type, rules.goldRuleList is [{ yiJiuWan: true }, ..])
        );

    public void InitNewYear() =>
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.ActivityCenter,
            _ =>
            {
                if (ConfigCenter.Instance.GetConfigByNameId(ConfigConst.ActivityCenter, NewYearID) is { } activity)
                    SetNewYear(activity);
            }
        );

    public void SetNewYear(JsonNode activity)
    {
        newyearActivity = new(activity);
        App.MessageCenter.Dispatch(EventConst.NEW_YEAR_UPDATE);
    }

    public bool GetYijiuwan(GameType type) => yijiuwanDict.GetValueOrDefault(type);

    public bool GetNewYearSkin() => newyearActivity != null && App.NoticeManager.IsShowActivity(newyearActivity);
}
