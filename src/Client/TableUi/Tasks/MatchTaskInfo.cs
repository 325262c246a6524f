namespace Lumora.Client.TableUi;

/// <summary>The task of a coin match, as the server pushed it last.</summary>
/// <param name="State">1 when the server gives out its reward.</param>
public sealed record MatchTaskInfo(
    int Id,
    int Condition,
    int Reward_id,
    int Reward_num,
    string Title,
    string Tips,
    int Limit,
    int Progress,
    int State
)
{
    /// <summary>Values of <see cref="State"/>; a task that is still under way has 0.</summary>
    public const int Finished = 1,
        Claimed = 2;

    public bool IsDone => Progress >= Limit;
    public bool CanClaim => IsDone && State == Finished;

    /// <summary>What the player would leave behind by quitting the table now.</summary>
    public string QuitWarning =>
        CanClaim ? $"宝箱里的{RewardText}还没有领取，回到牌桌也能领哦！"
        : IsDone ? $"现在退出将损失{RewardText}，下一局开局可领哦！"
        : Tips.Replace("[round]", Highlighted(Limit - Progress)).Replace("[gold]", RewardText);

    public string RewardText =>
        Highlighted(App.StringUtils.ConvertToChineseUnit(Reward_num) + (Reward_id == (int)RewardType.Coin ? "金币" : "")) + "奖励";

    public static MatchTaskInfo Read(Push_AppTask2_Info push)
    {
        var (item, amount) = push.Awards.LastOrDefault();
        return new(push.Id, push.Condition, item, amount, push.Name, push.Tips, push.Limit, push.Progress, push.State);
    }
}
