namespace Lumora.Client.Login;

/// <summary>A notice of the server; shown once for each text.</summary>
public sealed class ServerBoardInfo(JsonNode data, bool opened)
{
    public JsonNode data = data;
    public bool opened = opened;
}
