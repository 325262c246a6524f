namespace Lumora.Client.Samples;

/// <summary>Gives the samples, which run without a server, the configurations that the local server would send.</summary>
static class SampleConfigs
{
    /// <summary>The local server's own rows. Their pictures are taken from the art, since no server hands them out.</summary>
    public static JsonNode? Rows(string configuration) =>
        Json.Parse(
            File.ReadAllText(Path.Combine(Stage.Current.Host.AssetsFolder, "server", configuration + ".json"))
                .Replace("{server}pictures/", "")
                .Replace(".png", "")
        );

    /// <summary>Sends configurations as the local server has them.</summary>
    public static void Send(params string[] names) => Send(names.Select(name => (name, Rows(name)!)));

    /// <summary>Sends a configuration with rows of the sample's own.</summary>
    public static void SendRows(string name, params JsonNode[] rows) => Send([(name, new JsonArray(rows))]);

    static void Send(IEnumerable<(string Name, JsonNode Rows)> configurations)
    {
        var push = new Push_Stage_ConfigChange();
        foreach (var (name, rows) in configurations)
            push.ConfigList.Add(new Bean_Stage_ConfigItem { Name = name, Data = rows.ToJsonString() });
        ConfigCenter.Instance.Init();
        App.MessageCenter.Dispatch(SocketMsg.SocketConfigChange, new PbMessage { PushStageConfigChange = push });
    }
}
