/*
 * Resolves each handler to a component while the template compiles, and reports those that nothing
 * can answer. FindOwner searches this template from the handler's node up to its root, then asks
 * the enclosing compiler through Answers, which passes the question outward until there is no
 * outer compiler. A failed search goes to ReportNoOwner, which uses OwnersAbove to suggest a
 * repair. The searches read nodes and components, so the element tree must be complete.
 */
using System.Reflection;

namespace Lumora.Engine;

/// <summary>Finds the methods that answer a template's events.</summary>
sealed partial class TemplateCompiler
{
    void FindOwner(TemplateHandler handler)
    {
        // The handler leaves its method name empty if its text does not have the form name or
        // name(values).
        if (handler.Method == "")
        {
            problems.Add(
                handler.At,
                $"\"{handler.Text}\" is no handler",
                "write the name of a method, with its values if it takes some: OnTab(1)"
            );
            return;
        }
        // The game's classes come before the engine's widgets.
        foreach (var ofGame in (bool[])[true, false])
            for (var node = handler.Node; node >= 0; node = template.Nodes[node].Parent)
            for (var i = 0; i < template.Nodes[node].Components.Count; i++)
                if (
                    IsOfGame(template.Nodes[node].Components[i]) == ofGame
                    && (node, i) != (handler.Node, handler.Component)
                    && handler.Find(template.Nodes[node].Components[i]) != null
                )
                {
                    // The nearest fitting component wins, but a game class at the root still beats
                    // an engine class beside the source. The component that raises the event is
                    // passed over.
                    handler.Owner = (node, i);
                    return;
                }
        // Owner stays null here, which makes Attach search the live ancestors.
        if (outer?.Answers(handler, outerNode) == true)
            return; // the handler is resolved when the template is instantiated
        ReportNoOwner(handler);
    }

    void ReportNoOwner(TemplateHandler handler)
    {
        // Ordered from the handler outward, so the last entry is the outermost game class, the one
        // that the hint names.
        var owners = OwnersAbove(handler.Node).Distinct().ToArray();
        var methods = owners
            .SelectMany(t => t.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
            .Where(m => m.DeclaringType != typeof(Component) && m.DeclaringType != typeof(object) && !m.IsSpecialName)
            .Select(m => m.Name)
            .ToArray();
        // Names are compared without parameters, to tell a method that does not fit from one that
        // is missing.
        if (methods.Contains(handler.Method))
            problems.Add(
                handler.At,
                $"{handler.Method} does not take what {handler.Event.Name} gives",
                $"let it take nothing{(handler.EventType == null ? "" : $" or a {handler.EventType.Name}")}, or write its values: {handler.Method}(…)"
            );
        else
            problems.Add(
                handler.At,
                $"no class above has a method {handler.Method}",
                owners.Length == 0
                    ? "write class=\"…\" on the root"
                    : $"add it to {owners[^1].Name}; {TemplateProblems.Nearest(handler.Method, methods.Where(m => m.StartsWith("On", StringComparison.Ordinal)))}"
            );
    }

    bool Answers(TemplateHandler handler, int node)
    {
        for (; node >= 0; node = template.Nodes[node].Parent)
            if (template.Nodes[node].Components.Exists(c => handler.Find(c) != null))
                return true;
        return outer?.Answers(handler, outerNode) == true;
    }

    IEnumerable<Type> OwnersAbove(int node)
    {
        for (; node >= 0; node = template.Nodes[node].Parent)
            foreach (var type in template.Nodes[node].Components)
                if (IsOfGame(type))
                    yield return type;
        if (outer != null)
            foreach (var type in outer.OwnersAbove(outerNode))
                yield return type;
    }

    static bool IsOfGame(Type type) => type.Assembly != typeof(Component).Assembly;
}
