namespace Lumora.Client.Framework;

/// <summary>The keys of the views.</summary>
public enum ViewConst
{
    None,
    Game,
    GameUI,
    Hall,
    Loading,
    FrontHandView,
    CardTing,
    ActionSelect,
    DebugMixView,
}
