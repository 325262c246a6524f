/*
 * Shows the host's questions and notices, the sandbox video and the log viewer, with callbacks
 * that do nothing.
 */
namespace Lumora.Client.Samples;

/// <summary>The host's questions and the log viewer.</summary>
static class PlatformSamples
{
    [WindowSample("HostQuestion")]
    static void Leave() => HostQuestion.Ask("要退出游戏吗？", "金币和战绩都已保存，欢迎再来", "退出游戏", () => { });

    [WindowSample("HostQuestion", "long")]
    static void Withdraw() =>
        HostQuestion.Ask(
            "要撤回同意吗？",
            "撤回后会退出登录，进行中的牌局将由系统托管。再次同意用户协议和隐私政策才能继续游戏",
            "撤回同意",
            () => { }
        );

    [WindowSample("HostQuestion", "notice")]
    static void Restored() =>
        HostQuestion.Tell("存档已恢复", "存档文件损坏，已恢复到 12月26日 14:05 的备份，此后的变动未能找回。损坏的文件已保留");

    [WindowSample("SandboxVideo", At = 1)]
    static void Video() => SandboxVideo.Play(_ => { });

    [WindowSample("Reporter")]
    static void LogViewer()
    {
        for (var i = 0; i < 30; i++)
            Log.Trace($"第 {i} 行 {string.Concat(Enumerable.Repeat("a long line of the log, ", i % 8))}");
        Log.Warn("网络不佳");
        Templates.Instantiate<Reporter>("Reporter").panel.SetActive(true);
    }

    [WindowSample("Reporter", "frame statistics")]
    static void FrameStats() => Templates.Instantiate<Reporter>("Reporter").frameStats.SetActive(true);
}
