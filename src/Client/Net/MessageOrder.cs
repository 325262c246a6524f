namespace Lumora.Client.Net;

/// <summary>
/// Numbers HTTP requests as they are sent and socket messages as they arrive. A message can wait behind an animation while the player gets
/// something else; by the numbers one can tell which of the two is newer.
/// </summary>
public sealed class MessageOrder
{
    int last;
    int? handled;

    public static MessageOrder Current => Stage.Current.Single<MessageOrder>();

    public int Next() => ++last;

    /// <summary>The number of the message that is being handled; a new one outside of any, because what happens now is newer than all.</summary>
    public int HandledOrNext() => handled ?? Next();

    /// <summary>Does what a message asks for, maybe some time after it arrived.</summary>
    public void Handle(int number, Action work)
    {
        var outer = handled;
        handled = number;
        try
        {
            work();
        }
        finally
        {
            handled = outer;
        }
    }
}
