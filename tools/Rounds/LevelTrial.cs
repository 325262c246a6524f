/*
 * Estimates by simulation how many in a hundred single-player level games a simulated player wins.
 * Run takes the configured plans of the levels, while Explore builds plans from goals given as
 * text and a list of helps; both hand each plan and skill to Rate. Rate plays the rounds in
 * parallel, and each trial has its own loop, player, purses and tables, so that the trials share
 * only the plan and the counter of wins.
 */
using Lumora.TableServer;
using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.Rounds;

/// <summary>How often people pass the levels.</summary>
static class LevelTrial
{
    const long Uid = 178_360;

    /// <summary>
    /// Answers with the one plan under trial whatever level is asked for, and counts wins, which is
    /// how Rate learns of the outcome.
    /// </summary>
    sealed class Mode(LevelPlan plan) : ILevelMode
    {
        public int Wins;

        public bool Enter(long uid, int level) => true;

        public void Ended(long uid) { }

        public LevelPlan Plan(int level) => plan;

        public Bean_Desk_LevelInfo Progress(long uid) => new() { CurLevel = 1 };

        public void Won(long uid, int level, int score) => Wins++;
    }

    static double Rate(LevelPlan plan, Skill skill, int tries)
    {
        var won = 0;
        // The seed of a trial is its index, so the same plan, skill and number of tries start from
        // the same random numbers on each run.
        Parallel.For(
            0,
            tries,
            new ParallelOptions { MaxDegreeOfParallelism = 5 },
            seed =>
            {
                var mode = new Mode(plan);
                var loop = new TrialLoop();
                var player = new LevelPlayer(Uid, loop, skill, plan.Goals, new Random(seed + 1));
                var purses = new Purses(0);
                var tables = new Tables(loop, purses, TrialTable.Catalogue, uid => uid == Uid ? player : null, null, new Random(seed));
                player.Table = tables.Open(new LevelTable(tables, 100_000, mode, plan.Goals.Level));
                player.Table.Start(purses.Persona(Uid));
                // Ends when the round is over or the loop has nothing more to step through; a
                // round that stops in that way without a win counts as not passed.
                while (!player.Table.Round!.IsOver && loop.Step()) { }
                if (mode.Wins > 0)
                    Interlocked.Increment(ref won);
            }
        );
        return 100.0 * won / tries;
    }

    /// <summary>Tries goals with more and more help, to find out how much a level has to give.</summary>
    public static void Explore(int tries, string skills, string[] helps, string[] asked)
    {
        foreach (var text in asked)
        {
            var goals = Bean_Desk_LevelCondition.Parser.ParseJson("{" + text + "}");
            // Replaces any level given in the text, since Rate opens the table with the level of
            // the goals.
            goals.Level = 1;
            Console.WriteLine($"{text}");
            foreach (var skill in Skills(skills))
                Console.WriteLine(
                    $"   {skill.Name, -9} {string.Join(" ", helps.Select(each => $"{each}: {Rate(new(goals, double.Parse(each)), skill, tries), 5:0.0}  "))}"
                );
        }
    }

    /// <summary>How often players of each skill pass the levels as they are.</summary>
    public static void Run(int tries, string skills, IEnumerable<int> levels)
    {
        var plans = LevelPlan.ReadAll(Configurations.Read(new ServerOptions().Assets));
        foreach (var level in levels)
        {
            // Levels count from 1 and the plans from 0, so level 1 is plans[0].
            var plan = plans[level - 1];
            var rates = Skills(skills).Select(skill => $"{skill.Name} {Rate(plan, skill, tries), 5:0.0}");
            Console.WriteLine($"{level, 3}  {string.Join("  ", rates)}  {plan.Help:0.00}  {plan.Goals}");
        }
    }

    /// <summary>
    /// Keeps the order weak, ordinary, strong whatever the order of the letters, and passes over
    /// letters that fit no skill.
    /// </summary>
    static IEnumerable<Skill> Skills(string letters) =>
        ((Skill[])[Skill.Weak, Skill.Ordinary, Skill.Strong]).Where(skill => letters.Contains(skill.Name[0]));
}
