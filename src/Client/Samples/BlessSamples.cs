/*
 * Stages the blessing chooser and the five play scenes. Both paths lay a table overlay first and
 * open their window over it; the scene methods differ in nothing but the BLESS_ID they hand to
 * Play.
 */
namespace Lumora.Client.Samples;

/// <summary>The blessing chooser and the five blessings' scenes.</summary>
static class BlessSamples
{
    [WindowSample("BlessWindow")]
    static void Chooser()
    {
        SampleTable.Overlay(GameType.TypeTuiDaoHu, HomeType.GoldGame);
        // The price rows are sent before Init and before the window opens, so both find one row
        // for each id in blessIds.
        SampleConfigs.SendRows("pray_emotion", [.. BlessMgr.blessIds.Select(Record)]);
        BlessMgr.Instance.Init();
        App.WindowManager.Open(WindowConst.BlessWindow);

        // The remainder sets firstFree to 1 for an odd id and 0 for an even one.
        static JsonNode Record(int id) => Json.Parse($$"""{"id":{{id}},"price":"20:3","firstFree":{{id % 2}}}""")!;
    }

    [WindowSample("BlessPlayWindow", "hand washing", At = 1.5f)]
    static void Wash() => Play(BLESS_ID.洗手);

    [WindowSample("BlessPlayWindow", "incense", At = 1.5f)]
    static void Incense() => Play(BLESS_ID.香炉);

    [WindowSample("BlessPlayWindow", "guardian", At = 1.5f)]
    static void Guardian() => Play(BLESS_ID.关公);

    [WindowSample("BlessPlayWindow", "wealth", At = 1.5f)]
    static void Wealth() => Play(BLESS_ID.财神);

    [WindowSample("BlessPlayWindow", "tree", At = 1.5f)]
    static void Tree() => Play(BLESS_ID.年桔);

    static void Play(BLESS_ID id)
    {
        SampleTable.Overlay(GameType.TypeTuiDaoHu, HomeType.GoldGame);
        App.WindowManager.Open(WindowConst.BlessPlayWindow, new BlessPlayWindow.Show((int)id, 5, Direction.Front, null));
    }
}
