namespace Lumora.Engine.Ui;

/// <summary>Runs callbacks for pointer events; they are added at run time.</summary>
public sealed class EventTrigger : Responder
{
    readonly List<(PointerKind Kind, Action<PointerEvent> Call)> calls = [];
    PointerKind kinds;

    /// <summary>
    /// Whether a click closes what has opened over this object. It is then never the second half of a double click, however slow, since the
    /// first half may have opened it.
    /// </summary>
    public bool Dismisses { get; set; }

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
