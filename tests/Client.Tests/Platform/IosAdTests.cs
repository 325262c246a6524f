/*
 * Checks how the game settles a rewarded video when the notices of an ad SDK come in different
 * orders. The constructor logs in, switches the platform to iOS and gives AdManager an SDK that
 * only records what it is asked to show. A test then starts a video with Watch and plays the SDK's
 * part by calling the listener that the game has registered. The counters paid and failed show
 * which of the two actions ran, and how often.
 */
namespace Lumora.Client.Tests.Platform;

/// <summary>Rewarded videos on an iPhone, with a stand-in for its ad SDK.</summary>
public sealed class IosAdTests : IDisposable
{
    readonly Login.FreshStart start = new();
    readonly FakeSdk sdk = new();
    int paid,
        failed;

    public IosAdTests()
    {
        start.TickAndClick();
        start.UntilHall();
        // The platform and the SDK have to be in place before initSuccess is called, since the
        // game's part of the work with the SDK follows from that notice.
        App.DeviceManager.Platform = RunningPlatform.Ios;
        App.AdManager.Sdk = sdk;
        new InitListener().initSuccess();
    }

    public void Dispose() => start.Dispose();

    void Watch() => App.AdManager.ShowRewardVideo(() => paid++, () => failed++);

    /// <summary>
    /// Only OnReward decides. With it the video pays even if OnClosed says false, and without it
    /// the video fails even if OnClosed says true.
    /// </summary>
    [Theory]
    [InlineData(true, false, 1, 0)]
    [InlineData(false, true, 0, 1)]
    public void The_reward_notice_decides_and_one_action_runs_once(bool rewardNotice, bool closedAsRewarded, int pays, int fails)
    {
        Watch();
        var placement = start.Game.Stage.Single<ClientSettings>().AdPlacementId;
        Assert.Equal([placement], sdk.Placements);
        Assert.Equal([placement], sdk.Shown);
        if (rewardNotice)
            sdk.Listener!.OnReward(placement, null);
        // The reward notice alone pays nothing yet, because the action waits for the video to
        // close.
        Assert.Equal((0, 0), (paid, failed));
        sdk.Listener!.OnClosed(placement, closedAsRewarded, null);
        // Both notices come again after the video was settled. The action has been used up, so the
        // counters must not move.
        sdk.Listener.OnReward(placement, null);
        sdk.Listener.OnClosed(placement, true, null);
        Assert.Equal((pays, fails), (paid, failed));
        Assert.True(App.AdManager.hasReqAtt);
    }

    [Fact]
    public void A_failed_video_is_logged_without_its_placement_and_fails_only_when_it_closes()
    {
        // Set before the video starts, so that the failure is written to the log that is searched
        // below.
        GlobalConst.IsDebug = true;
        Watch();
        var placement = App.AdManager.video_id!;
        // A failure only leaves a line in the log. The player's action has to wait for OnClosed,
        // or it would run twice.
        sdk.Listener!.OnFailure("play", placement, "4001", "no fill");
        Assert.Equal((0, 0), (paid, failed));
        Assert.Contains(start.Game.Lines, line => line.Contains("4001 no fill"));
        sdk.Listener.OnClosed(placement, false, null);
        Assert.Equal((0, 1), (paid, failed));
        Assert.DoesNotContain(start.Game.Lines, line => line.Contains(placement));
    }

    [Fact]
    public void Without_a_ready_video_the_reward_comes_at_once()
    {
        // The player is not made to suffer for a missing video: the reward is paid at once and
        // Show is never called.
        sdk.Ready = false;
        Watch();
        Assert.Equal((1, 0), (paid, failed));
        Assert.Empty(sdk.Shown);
    }

    sealed class FakeSdk : IAdSdk
    {
        public readonly List<string?> Placements = [],
            Shown = [];
        /// <summary>
        /// Stays null until the game registers its listener, so the tests may use it only after
        /// Watch.
        /// </summary>
        public RewardVideoListener? Listener;
        public bool Ready = true;

        public void SetListener(RewardVideoListener listener) => Listener = listener;

        public void AddPlacements(IReadOnlyList<string?> placementIds) => Placements.AddRange(placementIds);

        public bool IsReady(string? placementId) => Ready;

        public void Show(string? placementId) => Shown.Add(placementId);
    }
}
