namespace Lumora.Engine.Ui;

/// <summary>Pointer feedback applied to a graphic that has no sprite for that state.</summary>
enum Mood
{
    Plain,
    Lit,
    Dim,
    Off,
}
