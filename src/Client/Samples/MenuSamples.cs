namespace Lumora.Client.Samples;

/// <summary>The table's side menu.</summary>
static class MenuSamples
{
    [WindowSample("GameMenuWindow")]
    static void Menu() => SampleTable.Open(WindowConst.GameMenuWindow);
}
