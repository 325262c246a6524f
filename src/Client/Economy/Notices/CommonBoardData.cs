namespace Lumora.Client.Economy;

/// <summary>One of the server's notice boards.</summary>
public sealed class CommonBoardData(JsonNode node)
{
    public int id = node.Int("id"),
        sort = node.Int("sort"),
        redpoint = node.Int("redpoint");

    /// <summary>When it opens by itself: 1 once, 2 after each login, 3 once a day.</summary>
    public int pop = node.Int("pop");
    public string title = node.Text("title"),
        content = node.Text("content");

    [CalledByPatches]
    public string channel = node.Text("channel"),
        award = node.Text("awards");

    /// <summary>A code in the text that the player may copy, to redeem it; empty without one.</summary>
    public string copy = node.Text("copy");

    /// <summary>It has a red point, and this player has not been shown its text yet.</summary>
    public bool IsUnseen => redpoint == 1 && GameUtils.GetLocalStorage(ShownKey) != "1";

    string ShownKey => $"CommonBoard_{GameContext.StoredId}_{id}_show";

    public void MarkSeen() => GameUtils.SetLocalStorage(ShownKey, "1");
}
