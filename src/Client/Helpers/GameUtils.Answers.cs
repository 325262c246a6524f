namespace Lumora.Client.Helpers;

/// <summary>Reads the server's answers.</summary>
public static partial class GameUtils
{
    /// <summary>An answer that succeeded and carries data.</summary>
    public static bool CheckHttpResData(JsonNode? jsonObj) =>
        jsonObj is JsonObject answer && answer.ContainsKey("data") && answer.Int("code", -1) == 0;

    /// <summary>Only a string keeps its fraction. A float rounds large amounts: read those with <see cref="Json.Long"/>.</summary>
    public static float GetNumberFromJson(JsonNode? obj, string key) =>
        obj.Get(key)?.GetValueKind() switch
        {
            JsonValueKind.String => (float)obj.Double(key),
            JsonValueKind.Number => obj.Long(key),
            _ => GetIntFromJson(obj, key),
        };

    /// <summary>As <see cref="Json.Int"/>, and true counts as 1: a room's rules hold switches of both kinds.</summary>
    public static int GetIntFromJson(JsonNode? obj, string key) =>
        obj.Get(key)?.GetValueKind() switch
        {
            JsonValueKind.True => 1,
            JsonValueKind.False => 0,
            _ => obj.Int(key),
        };

    /// <summary>Shows the maintenance board when the server's answer carries one.</summary>
    public static bool CheckShowMaintanence(JsonNode? info)
    {
        if (info.Int("code", -1) == 0 && Table is { isExitStatus: true })
            return false;
        if (info.Get("data").Get("maintenance").Get("text") is not { } text)
            return false;
        App.WindowManager.Open(WindowConst.SvrBoardWindow, new PopUpStruct { type = PopUpStruct.Maintenance, text = text.ToString() });
        return true;
    }

    /// <summary>Remembers a board whose text is new; each is shown once.</summary>
    public static void SetServerBoard(JsonNode data)
    {
        var session = PlayerInfoMgr.Instance;
        if (session.serverBoard is { } known && known.data.Text("content") == data.Text("content"))
            return;
        session.serverBoard = new ServerBoardInfo(data, false);
    }
}
