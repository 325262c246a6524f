using System.Numerics;
using System.Reflection;

namespace Lumora.Engine.Ui;

/// <summary>
/// Base class of pointer handlers. Events whose method it overrides stop here; the others bubble up to its ancestors.
/// An object without a graphic is hit anywhere in its rectangle.
/// </summary>
public abstract class Responder : Component
{
    static readonly Dictionary<Type, PointerKind> answersByType = [];
    PointerKind? answers;

    /// <summary>The kinds of pointer event that this component handles.</summary>
    protected internal virtual PointerKind Answers => answers ??= AnswersOf(GetType());

    /// <summary>Whether the object can be hit when it has no graphic.</summary>
    protected internal virtual bool TakesPresses => true;

    /// <summary>Whether it handles a drag that starts in this direction; otherwise an ancestor may.</summary>
    protected internal virtual bool TakesDrag(Vector2 way) => true;

    protected virtual void Enter(PointerEvent e) { }

    protected virtual void Exit(PointerEvent e) { }

    protected virtual void Down(PointerEvent e) { }

    /// <summary>Called on the receiver of the press, wherever the pointer is released.</summary>
    protected virtual void Up(PointerEvent e) { }

    /// <summary>Called when the pointer is pressed and released on the same widget without dragging.</summary>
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
