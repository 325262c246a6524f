using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// Progress and stamina in the level mode, and what each level asks for. Stamina for an attempt that never ended, since the program did,
/// is given back at start-up.
/// </summary>
sealed class LevelMode(Database database, AccountStore accounts, DailyCounters days, Tables tables, Configurations configurations)
    : ILevelMode,
        IFeature
{
    const int MostPower = 5,
        SecondsForOne = 600,
        Videos = 5;
    const string VideoCounter = "powerVideo";

    /// <summary>The account notes: the best score of each level that was won, and the stamina at a time in Unix seconds.</summary>
    const string ScoresNote = "levels",
        PowerNote = "power",
        SinceNote = "powerSince";

    readonly LevelPlan[] plans = LevelPlan.ReadAll(configurations);

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        tables.LevelMode = this;
        database.Migrate("levels", "CREATE TABLE open_levels (uid INTEGER PRIMARY KEY)");
        database.InTransaction(Refund);
        routes.On("stage.player.level_info", (player, request) => TellLevel(player, request.ReqStageLevelInfo?.Level ?? 0));
        routes.On(
            "stage.player.power_info",
            (player, _) => player.Send(new PbMessage { ResStagePowerInfo = new() { Info = Power(player.Uid) } })
        );
        routes.On("stage.player.power_award", (player, _) => PayVideo(player));
        paths.On(
            "vmr/level/videos",
            request => Paths.Ok(new JsonObject { ["left"] = Math.Max(0, Videos - days.Count(request.Player!, VideoCounter)) })
        );
    }

    void TellLevel(IPlayerLink player, int level)
    {
        var answer = new Res_Stage_Level_Info { LevelInfo = Progress(player.Uid) };
        // Only for a real level: otherwise the goals would pop up on every lobby entry.
        if (level > 0 && level <= plans.Length)
            answer.Condition = Plan(level).Goals;
        player.Send(new PbMessage { ResStageLevelInfo = answer });
    }

    /// <summary>Gives a point of stamina for a video.</summary>
    void PayVideo(IPlayerLink player)
    {
        if (!days.Use(accounts.Find(player.Uid)!, VideoCounter, Videos))
        {
            // An error code would send the player to the lobby without an explanation.
            player.Send(new PbMessage { PushShowMessage = new() { Str = { "今日看视频领体力的次数已用完" } } });
            return;
        }
        GivePower(player.Uid);
        var power = Power(player.Uid);
        player.Send(
            new PbMessage
            {
                ResPowerAward = new()
                {
                    Awardpower = 1,
                    Curpower = power.Power,
                    UpdateTime = power.UpdateTime,
                },
            }
        );
    }

    [Lever("stamina points", "sets the player's stamina in the level mode")]
    void SetPower(LeverCommand command) => SetPower(command.Uid, command.Number("points"), accounts.Now / 1000);

    public LevelPlan Plan(int level) => plans[level - 1];

    public Bean_Desk_LevelInfo Progress(long uid)
    {
        var scores = accounts.Find(uid)?.Notes[ScoresNote] as JsonObject ?? [];
        var info = new Bean_Desk_LevelInfo { CurLevel = Math.Min(plans.Length, scores.Count + 1) };
        foreach (var (level, score) in scores)
            info.LevelScore[int.Parse(level)] = (int)score!;
        info.TotalScore = info.LevelScore.Values.Sum();
        return info;
    }

    /// <summary>Keeps the best score of a level that was won.</summary>
    public void Won(long uid, int level, int score)
    {
        var scores = accounts.Find(uid)!.Notes[ScoresNote]?.DeepClone().AsObject() ?? [];
        scores[level.ToString()] = Math.Max((int?)scores[level.ToString()] ?? 0, score);
        accounts.InTransaction(() => accounts.SetNote(uid, ScoresNote, scores));
    }

    /// <summary>Spends one stamina to start a level; false when none is left or the level is still locked.</summary>
    public bool Enter(long uid, int level)
    {
        var power = Power(uid);
        if (power.Power < 1 || level < 1 || level > Progress(uid).CurLevel)
            return false;
        accounts.InTransaction(() =>
        {
            SetPower(uid, power.Power - 1, power.Power == MostPower ? accounts.Now / 1000 : power.UpdateTime);
            database.Run("INSERT OR REPLACE INTO open_levels VALUES ($1)", uid);
        });
        return true;
    }

    public void Ended(long uid) => database.InTransaction(() => database.Run("DELETE FROM open_levels WHERE uid = $1", uid));

    void Refund()
    {
        foreach (var uid in database.All("SELECT uid FROM open_levels", row => row.GetInt64(0)))
            GivePower(uid);
        database.Run("DELETE FROM open_levels");
    }

    /// <summary>The current stamina; one point regenerates in each period.</summary>
    Bean_Desk_PowerInfo Power(long uid)
    {
        var now = accounts.Now / 1000;
        // A later time was stored while the clock ran ahead.
        if (accounts.Find(uid)!.Note(SinceNote, 0L) > now)
            accounts.InTransaction(() => accounts.SetNote(uid, SinceNote, now));
        var player = accounts.Find(uid)!;
        var since = player.Note(SinceNote, 0L);
        var power = Math.Min(MostPower, player.Note(PowerNote, MostPower) + (int)Math.Min((now - since) / SecondsForOne, MostPower));
        return new Bean_Desk_PowerInfo
        {
            Power = power,
            MaxPower = MostPower,
            Cd = SecondsForOne,
            UpdateTime = power == MostPower ? now : since + (now - since) / SecondsForOne * SecondsForOne,
        };
    }

    void GivePower(long uid)
    {
        var power = Power(uid);
        SetPower(uid, Math.Min(MostPower, power.Power + 1), power.UpdateTime);
    }

    void SetPower(long uid, int power, long since)
    {
        accounts.SetNote(uid, PowerNote, power);
        accounts.SetNote(uid, SinceNote, since);
    }
}
