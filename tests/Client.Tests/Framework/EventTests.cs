/*
 * Tests how the message centre calls its listeners, above all when the list changes during a
 * dispatch. The small listeners at the top write a word into calls or change the registrations for
 * "e" while they are being called. Heard clears the list, runs an action and returns the words as
 * one string, so an expected string states both order and number of calls.
 */
namespace Lumora.Client.Tests.Framework;

public sealed class EventTests : IDisposable
{
    readonly Game game = new();
    readonly List<string> calls = [];

    MessageCenter Bus => App.MessageCenter;

    public void Dispose() => game.Dispose();

    void A(object? body) => calls.Add("A");

    void B(object? body) => calls.Add("B");

    void C(object? body) => calls.Add("C");

    void Leaves(object? body)
    {
        calls.Add("leaves");
        Bus.RemoveListener("e", Leaves);
    }

    void Brings(object? body) => Bus.AddListener("e", C);

    /// <summary>
    /// Registers itself again from inside its own call, so using up the old registration must not
    /// remove the new one.
    /// </summary>
    void ListensAnew(object? body)
    {
        calls.Add($"{body}");
        Bus.AddOnce("e", ListensAnew);
    }

    void Fails(object? body) => throw new InvalidOperationException("no");

    void Nests(object? body)
    {
        // Only the outer dispatch has a null body; returning on the inner one stops endless
        // nesting.
        if (body != null)
            return;
        Bus.RemoveListener("e", A);
        Bus.Dispatch("e", "inner");
    }

    string Heard(Action act)
    {
        calls.Clear();
        act();
        return string.Join(' ', calls);
    }

    [Fact]
    public void Listeners_are_called_in_order_and_none_is_passed_over_when_another_leaves()
    {
        Bus.AddOnce("e", A);
        Bus.AddOnce("e", B);
        Bus.AddListener("e", Leaves);
        Bus.AddListener("e", C);
        // C is registered twice, yet the expected text holds it once: a repeated registration is
        // not called again.
        Bus.AddListener("e", C);
        Assert.Equal("A B leaves C", Heard(() => Bus.Dispatch("e")));
        Assert.Equal("C", Heard(() => Bus.Dispatch("e")));
    }

    [Fact]
    public void One_that_listens_once_may_listen_anew_for_the_next_event()
    {
        Bus.AddOnce("e", ListensAnew);
        Assert.Equal(
            "1 2",
            Heard(() =>
            {
                Bus.Dispatch("e", 1);
                Bus.Dispatch("e", 2);
            })
        );
        Bus.RemoveListener("e", ListensAnew);
        Bus.AddListener("e", A);
        // The same method listens once to another event. Using that up must not turn its lasting
        // registration for "e" into a single one.
        Bus.AddOnce("other", A);
        Bus.Dispatch("other");
        Assert.Equal(
            "A A",
            Heard(() =>
            {
                Bus.Dispatch("e");
                Bus.Dispatch("e");
            })
        );
    }

    [Fact]
    public void The_list_may_change_while_it_is_walked()
    {
        Bus.AddListener("e", A);
        Bus.AddListener("e", Nests);
        Bus.AddListener("e", B);
        Bus.AddListener("e", Brings);
        // The outer dispatch calls A, then Nests removes A and dispatches again. The inner one
        // gives B, and C, which Brings has just added. The outer then goes on with B and C, where
        // C is not added twice.
        Assert.Equal("A B C B C", Heard(() => Bus.Dispatch("e")));
    }

    [Fact]
    public void One_that_fails_is_logged_and_the_sender_goes_on()
    {
        game.Expect("SendMessage:e");
        var taps = 0;
        Bus.AddMsgListenr(this, _ => taps++);
        Bus.AddListener("e", A);
        Bus.AddListener("e", Fails);
        Bus.AddListener("e", B);
        // The exception is logged and does not reach the sender, but it ends that dispatch: B is
        // not called, nor is the general listener, so taps is 1 after two dispatches.
        Assert.Equal("A", Heard(() => Bus.Dispatch("e")));
        Bus.RemoveListener("e", Fails);
        Assert.Equal("A B", Heard(() => Bus.Dispatch("e")));
        Assert.Equal(1, taps);
    }

    [Fact]
    public void What_a_component_registered_for_itself_goes_with_it()
    {
        // The running game may have listeners of its own, so the count is compared with its
        // earlier value and not with zero.
        var before = Bus.ListenerCount;
        var owner = new SceneObject("owner").AddComponent<PopUpController>();
        Bus.AddListenerByTarget("e", A, owner);
        owner.Object.DestroyNow();
        Assert.Equal("", Heard(() => Bus.Dispatch("e")));
        Assert.Equal(before, Bus.ListenerCount);
    }

    [Fact]
    public void A_component_hears_nothing_in_the_rest_of_the_frame_that_destroys_it()
    {
        var owner = new SceneObject("owner").AddComponent<Counter>();
        Bus.AddListenerByTarget("e", owner.Count, owner);
        Bus.AddListener("e", A);
        Bus.Dispatch("e");
        // No frame passes between Destroy and the dispatch, so the component must be passed over
        // by its destroyed state; its single call is from the dispatch before.
        owner.Object.Destroy();
        Assert.Equal("A", Heard(() => Bus.Dispatch("e")));
        Assert.Equal(1, owner.Calls);
    }

    sealed class Counter : BaseBehaviour
    {
        public int Calls { get; private set; }

        public void Count(object? body) => Calls++;
    }
}
