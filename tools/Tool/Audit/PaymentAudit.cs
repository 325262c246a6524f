using Lumora.Client.Login;
using Lumora.Engine.Ui;

namespace Lumora.Tool.Audit;

/// <summary>
/// Finds the buttons that cost something as soon as they are clicked, but lack <c>commits="true"</c>: an impatient player could buy with them
/// unread. Each is an error in the client's log.
/// </summary>
static class PaymentAudit
{
    /// <summary>The longest time from a click to what the server books for it, in seconds.</summary>
    const float Answer = 0.5f,
        LongFrame = 0.1f;

    public static void Watch(BoxedGame game)
    {
        // Clicks on a window that stands still count together afterwards, so what is booked then may be the price of an earlier one.
        var thawed = float.MinValue;
        game.Passed += _ => thawed = game.Stage.Clock.DeltaTime > LongFrame ? game.Stage.Clock.Time : thawed;
        game.Accounts.Spent += (uid, currency, amount) =>
            game.AsCurrent(() =>
            {
                var world = game.Stage.Single<FlatWorld>();
                var now = game.Stage.Clock.Time;
                if (uid != GameContext.Uid || now - world.ClickedAt > Answer || now - thawed <= Answer)
                    return;
                if (world.Clicked?.GetComponent<Button>() is { Commits: false } button)
                    game.Stage.Log.Error($"\"{button.Object.Name}\" spends {amount} {currency} and lacks commits=\"true\"");
            });
    }
}
