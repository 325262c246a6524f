using System.Numerics;
using System.Reflection;

namespace Lumora.Engine.Ui;

/// <summary>
/// Answers the pointer. What it overrides it answers; everything else goes on to the objects above it.
/// An object without a picture of its own is met in its whole rectangle.
/// </summary>
public abstract class Responder : Component
{
    static readonly Dictionary<Type, PointerKind> answersByType = [];
    PointerKind? answers;

    /// <summary>The kinds that stop here.</summary>
    protected internal virtual PointerKind Answers => answers ??= AnswersOf(GetType());

    /// <summary>Whether the pointer meets this object where it has no picture.</summary>
    protected internal virtual bool TakesPresses => true;

    /// <summary>Whether a drag that sets out this way is meant for it; otherwise someone above may take it.</summary>
    protected internal virtual bool TakesDrag(Vector2 way) => true;

    protected virtual void Enter(PointerEvent e) { }

    protected virtual void Exit(PointerEvent e) { }

    protected virtual void Down(PointerEvent e) { }

    /// <summary>Comes to whoever took the press, wherever the pointer is let go.</summary>
    protected virtual void Up(PointerEvent e) { }

    /// <summary>Pressed and let go on the same widget, with no drag between.</summary>
    protected virtual void Click(PointerEvent e) { }

    protected virtual void BeginDrag(PointerEvent e) { }

    protected virtual void Drag(PointerEvent e) { }

    protected virtual void EndDrag(PointerEvent e) { }

    protected virtual void Scroll(PointerEvent e) { }

    protected internal virtual void Take(PointerEvent e)
    {
        switch (e.Kind)
        {
            case PointerKind.Enter:
                Enter(e);
                break;
            case PointerKind.Exit:
                Exit(e);
                break;
            case PointerKind.Down:
                Down(e);
                break;
            case PointerKind.Up:
                Up(e);
                break;
            case PointerKind.Click:
                Click(e);
                break;
            case PointerKind.BeginDrag:
                BeginDrag(e);
                break;
            case PointerKind.Drag:
                Drag(e);
                break;
            case PointerKind.EndDrag:
                EndDrag(e);
                break;
            case PointerKind.Scroll:
                Scroll(e);
                break;
        }
    }

    static PointerKind AnswersOf(Type type)
    {
        lock (answersByType)
        {
            if (answersByType.TryGetValue(type, out var known))
                return known;
            var kinds = PointerKind.None;
            foreach (var kind in Enum.GetValues<PointerKind>())
            {
                if (kind == PointerKind.None)
                    continue;
                var hook = type.GetMethod(
                    kind.ToString(),
                    BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public,
                    [typeof(PointerEvent)]
                );
                if (hook!.DeclaringType != typeof(Responder))
                    kinds |= kind;
            }
            return answersByType[type] = kinds;
        }
    }
}
