using static Lumora.Client.Economy.CarnivalTaskItem.STATUS;

namespace Lumora.Client.Economy;

/// <summary>The task ladder and the player's progress on it. Times are Unix seconds.</summary>
public sealed class CarnivalTaskInfo
{
    [CalledByPatches]
    public long curStartTime;
    public long expiredTime;

    /// <summary>The task in progress, else the last finished one.</summary>
    public CarnivalTaskItem? curTask;
    public List<CarnivalTaskItem> taskItems = [];

    /// <summary>Days of membership: earned, in all, and still to be earned.</summary>
    public int getday => taskItems.Where(task => task.CheckFinish()).Sum(task => task.awardNum);
    public int totalday => taskItems.Sum(task => task.awardNum);
    public int leftday => Math.Max(totalday - getday, 0);

    public static CarnivalTaskInfo Read(Push_Desk_FestivalGameInfo push, long now)
    {
        var info = new CarnivalTaskInfo { curStartTime = push.TimeBegin, expiredTime = push.TimeExpire };
        // Each task's rounds are one base-100 digit, the first task's the lowest.
        var digits = Math.Max(0, push.Value);
        foreach (var item in Json.ParseEscaped(push.Cfg).Items("items"))
        {
            var task = new CarnivalTaskItem
            {
                index = info.taskItems.Count + 1,
                progress = digits % 100,
                total = item.Int("round"),
                awardNum = item.Int("awardNum"),
            };
            digits /= 100;
            task.status =
                task.CheckFinish() ? 已领取
                : !info.Has(进行中) && now >= push.TimeBegin ? 进行中
                : info.Has(明日开启) ? 未开启
                : 明日开启;
            info.taskItems.Add(task);
        }
        info.curTask = info.taskItems.Find(task => task.status == 进行中) ?? info.taskItems.FindLast(task => task.status == 已领取);
        return info;
    }

    bool Has(CarnivalTaskItem.STATUS status) => taskItems.Exists(task => task.status == status);
}
