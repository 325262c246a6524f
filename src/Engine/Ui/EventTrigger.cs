namespace Lumora.Engine.Ui;

/// <summary>Runs callbacks for pointer events; they are added at run time.</summary>
public sealed class EventTrigger : Responder
{
    readonly List<(PointerKind Kind, Action<PointerEvent> Call)> calls = [];
    PointerKind kinds;

    protected internal override PointerKind Answers => kinds;

    public void Add(PointerKind kind, Action<PointerEvent> call)
    {
        calls.Add((kind, call));
        kinds |= kind;
    }

    protected internal override void Take(PointerEvent e)
    {
        for (var i = 0; i < calls.Count; i++)
            if (calls[i].Kind.HasFlag(e.Kind))
                calls[i].Call(e);
    }
}
