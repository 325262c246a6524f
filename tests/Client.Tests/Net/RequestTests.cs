/*
 * Checks the timing of two socket commands by the times and counts in the recorded traffic.
 */
namespace Lumora.Client.Tests.Net;

public sealed class RequestTests : IDisposable
{
    readonly OnlineGame game = new();

    public RequestTests() => game.SignIn();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Recordings_follow_half_a_second_after_each_was_handed_over()
    {
        MahjongSocketCmd.VoiceChat(123456, [1], 3);
        var first = game.Stage.Clock.Time;
        game.Advance(0.1f);
        MahjongSocketCmd.VoiceChat(123456, [2], 4);
        game.Advance(1);
        var sent = game.Road.SentOn("stage.home.voice_chat").ToList();
        Assert.Equal([1, 2], sent.Select(voice => (int)voice.What.ReqStageVoiceChat.Msg.Data[0]));
        Assert.Equal(0.5f, sent[0].Time - first, 0.05f);
        // Each recording has its own delay: handed over 0.1 seconds apart, they leave 0.1 seconds
        // apart, not one delay after the other.
        Assert.Equal(0.1f, sent[1].Time - sent[0].Time, 0.03f);
    }

    [Fact]
    public void One_state_is_asked_for_at_a_time()
    {
        game.Advance(1);
        // The state and any refusal are held back, so the request stays unanswered. Calls up to
        // 4.9 seconds later send nothing, and the one at 5.1 seconds goes out.
        game.Road.Lets = message => message.ResHomeReload == null && message.ResCode == 0;
        MahjongSocketCmd.GameReload(123456);
        MahjongSocketCmd.GameReload(123456);
        game.Advance(4.9f);
        MahjongSocketCmd.GameReload(123456);
        Assert.Single(game.Road.SentOn("stage.home.reload"));
        game.Advance(0.2f);
        MahjongSocketCmd.GameReload(123456);
        Assert.Equal(2, game.Road.SentOn("stage.home.reload").Count());
    }
}
