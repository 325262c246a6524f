namespace Lumora.Client.Net;

/// <summary>Two answers that configurations give and many ask for: a rule of the crazy games, and whether it is new year.</summary>
public sealed class SpecialConfigMgr : Singleton<SpecialConfigMgr>
{
    public const int NewYearID = 10;

    readonly Dictionary<GameType, bool> yijiuwanDict = [];
    ActivityVO? newyearActivity;

    public void Init()
    {
        InitYijiuwan(GameType.TYPE_CRAZYMJ);
        InitYijiuwan(GameType.TYPE_CRAZYMJ_BUXIPAI);
        InitNewYear();
    }

    /// <summary>The first answer holds.</summary>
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
                if (ConfigCenter.Instance.GetConfigByNameId(ConfigConst.ActivityCenter, NewYearID) is not { } activity)
                    return;
                newyearActivity = new(activity);
                App.MessageCenter.Dispatch(EventConst.NEW_YEAR_UPDATE);
            }
        );

    public bool GetYijiuwan(GameType type) => yijiuwanDict.GetValueOrDefault(type);

    public bool GetNewYearSkin() => newyearActivity != null && NoticeManager.Instance.IsShowActivity(newyearActivity);
}
