/*
 * An example feature is plugged into a real server to show that its requests, lever and hooks take
 * effect beside the built-in ones. Its state is a single account note, which the lever sets, a
 * finished round raises and a trade turns into diamonds. The remaining tests ask the service
 * container directly for shared instances and for the message it gives when something cannot be
 * built.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Lobby;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

public sealed class FeatureTests
{
    /// <summary>An example feature: each round played earns a stamp, and stamps are traded for diamonds.</summary>
    sealed class Stamps(AccountStore accounts, Cashier cashier) : IFeature
    {
        public void Register(Paths paths, Routes routes, Hooks hooks)
        {
            paths.On("stamps/trade", Trade);
            // The request and the socket login share Tell, so a player hears his count on entering
            // and whenever he asks.
            routes.On("stamps.count", (player, _) => Tell(player));
            hooks.OnSocketLogin(Tell);
            hooks.OnLoginAnswer((_, data) => data["stampsOpen"] = true);
            hooks.OnPlayerRecord((account, data) => data["userBag"]!["stamps"] = Count(account.Uid));
            // The number 77 is a marker by which the round test recognises this hook's work in the
            // pushed result.
            hooks.OnCoinResult((_, result) => result.ShareDoubleThreshold = 77);
            hooks.OnRoundEnd(round =>
            {
                foreach (var seat in round.Seats)
                    accounts.SetNote(seat.Uid, "stamps", Count(seat.Uid) + 1);
            });
        }

        /// <summary>
        /// A pull whose field names do not fit this pattern throws, and the message quotes the
        /// pattern, as the misspelt pull below shows.
        /// </summary>
        [Lever("stamps count", "sets the player's stamps")]
        void SetCount(LeverCommand command) => accounts.SetNote(command.Uid, "stamps", command.Number("count"));

        int Count(long uid) => accounts.Find(uid)!.Note("stamps", 0);

        /// <summary>
        /// The count travels in the result code: 9000 stands for no stamps and 9003 for three.
        /// </summary>
        void Tell(IPlayerLink player) => player.Send(new PbMessage { ResCode = 9000 + Count(player.Uid) });

        JsonNode Trade(WebRequest request)
        {
            // The payment reads the count, so it has to come before the reset; the other way round
            // it would pay nothing.
            cashier.Give(request.Uid, Cashier.Diamonds, Count(request.Uid), "stamps");
            accounts.SetNote(request.Uid, "stamps", 0);
            return Paths.Ok();
        }
    }

    /// <summary>
    /// Hen and Egg need each other, so neither can be built first.
    /// </summary>
    sealed record Hen(Egg Egg);

    sealed record Egg(Hen Hen);

    sealed record NeedsText(string Text);

    [Fact]
    public async Task A_feature_adds_requests_levers_login_fields_and_pushes()
    {
        await using var desk = new Desk(feature: typeof(Stamps));
        // The login reply comes before the push from the login hook, and a new account has no
        // stamps.
        Assert.Collection(desk.Take(), first => Assert.NotNull(first.ResGateLogin), second => Assert.Equal(9000, second.ResCode));

        desk.Server.TestControls!.Pull(new JsonObject { ["lever"] = "stamps", ["count"] = 3 });
        var misspelt = new JsonObject { ["lever"] = "stamps", ["cuont"] = 4 };
        Assert.Contains("stamps count", Assert.Throws<ArgumentException>(() => desk.Server.TestControls.Pull(misspelt)).Message);
        Assert.Equal(9003, desk.Say(new PbMessage { ReqCmd = "stamps.count" }).ResCode);
        var login = desk.Raw("login/game-login?&_t=22&code=0123456789abcdef")["data"]!;
        Assert.True((bool)login["stampsOpen"]!);
        Assert.Equal(3, (int)login["userBag"]!["stamps"]!);
        Assert.Equal(3, (int)desk.Ask("vmr/user/profile")["data"]!["userBag"]!["stamps"]!);

        desk.Ask("stamps/trade");
        // Three stamps, set by the lever, were traded at one diamond each.
        Assert.Equal(AccountStore.StartDiamonds + 3, desk.Account.Diamond);
    }

    [Fact]
    public async Task A_feature_shares_the_end_of_a_round_with_the_others()
    {
        await using var desk = new Desk(feature: typeof(Stamps));
        desk.Say(
            new PbMessage
            {
                ReqCmd = "stage.home.match",
                ReqHomeMatch = new() { ServerId = 13501 },
            }
        );
        var result = desk.Await(message => message.PushDeskRoundEndInfo);
        // The 77 comes from the stamps hook and the 5 does not, so both contributions reach the
        // player in one push.
        Assert.Equal((77, 5), (result.ShareDoubleThreshold, result.SystemPaidRemainTimes));
        Assert.Equal(1, desk.Account.Note("stamps", 0));
    }

    [Fact]
    public void Features_share_one_instance_of_what_they_need()
    {
        var services = new Services();
        services.Add("text");
        Assert.Same(services.Get<NeedsText>(), services.Get<NeedsText>());
    }

    [Theory]
    [InlineData(typeof(Hen), "Hen -> Egg -> Hen"), InlineData(typeof(NeedsText), "NeedsText -> String")]
    public void A_dependency_that_cannot_be_met_is_named(Type type, string chain) =>
        Assert.Contains(chain, Assert.Throws<InvalidOperationException>(() => new Services().Get(type)).Message);
}
