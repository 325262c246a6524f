/*
 * Parses the text of an event handler, chooses the method that fits it and connects that method to
 * the event. Find serves twice: while the template compiles, to choose Owner, and in Attach, once
 * the objects exist, on the owner's actual class. It tries the overloads through Fit, whose result
 * is a Target with prepared arguments. Attach then adds a listener that calls the method directly
 * where the signature allows it, and through Target.Run where it does not. Owner must be settled
 * before Attach, which takes null as an order to search above the template's root.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Lumora.Engine.Ui;

namespace Lumora.Engine;

/// <summary>
/// An event handler named in a template: "OnSure", or "OnTab(1)" with arguments. It resolves to a method, public or not, of the nearest
/// component up the tree that has it; game classes take precedence over engine classes.
/// </summary>
sealed partial class TemplateHandler
{
    /// <summary>
    /// DeclaredOnly because Find climbs the base classes itself; reflection on a derived class does
    /// not return the private methods of its bases.
    /// </summary>
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// The event's type is known only at run time, so Attach closes this generic method over it by
    /// reflection.
    /// </summary>
    static readonly MethodInfo attach = typeof(TemplateHandler).GetMethod(nameof(AttachTo), BindingFlags.NonPublic | BindingFlags.Static)!;

    /// <summary>
    /// Null without parentheses and empty for "OnTab()"; Fit treats both as no written values.
    /// </summary>
    readonly string[]? words;

    public TemplateHandler(int node, int component, ComponentClass.Member source, string text, TemplateLine at)
    {
        Node = node;
        Component = component;
        Event = source;
        Text = text;
        At = at;
        var match = Call().Match(text);
        Method = match.Success ? match.Groups["method"].Value : "";
        // Quotes come off after the split, so "OnSay('a', 2)" gives a and 2, and a comma within
        // quotes also separates.
        if (match.Groups["arguments"].Success)
            words =
            [
                .. match
                    .Groups["arguments"]
                    .Value.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
                    .Select(w => w.Trim('\'', '"')),
            ];
        EventType = source.Type.IsGenericType ? source.Type.GetGenericArguments()[0] : null;
    }

    public int Node { get; }
    public int Component { get; }
    public ComponentClass.Member Event { get; }
    public string Text { get; }
    public TemplateLine At { get; }
    public string Method { get; }
    public Type? EventType { get; }

    /// <summary>The component that has the method; null when it is outside this template.</summary>
    public (int Node, int Component)? Owner { get; set; }

    /// <summary>The method of that class that fits the event and the written values, with its arguments.</summary>
    public Target? Find(Type type)
    {
        Target? best = null;
        // The candidate with the most parameters wins, so OnTab(int) beats OnTab() if the event
        // gives an int. On a tie the first found stays, which favours the derived class over its
        // base.
        for (var at = type; at != null && at != typeof(Component); at = at.BaseType)
            // Asked by name: the runtime keeps an object for every method that it has listed.
            foreach (MethodInfo method in at.GetMember(Method, MemberTypes.Method, Declared))
                if (Fit(method) is { } target && (best == null || target.Arguments.Length > best.Arguments.Length))
                    best = target;
        return best;
    }

    public void Attach(SceneObject[] made)
    {
        var source = made[Node].Components[Component];
        var owner = Owner is { } known ? made[known.Node].Components[known.Component] : FindOutside(made[0]);
        if (owner == null || Find(owner.GetType()) is not { } target)
        {
            source.Stage.Log.Error($"{At}: nobody answers {Text} -> instantiate the template below the component that has the method");
            return;
        }
        var announcer =
            (UiEventBase?)Event.Get(source) ?? throw new InvalidOperationException($"{source.GetType().Name}.{Event.Name} is null");
        if (EventType == null)
            announcer.AddListener(target.Bind(owner));
        else
            attach.MakeGenericMethod(EventType).Invoke(null, [announcer, target, owner]);
    }

    /// <summary>
    /// Starts above the template's root and takes the nearest match, game class or not.
    /// </summary>
    Component? FindOutside(SceneObject root)
    {
        for (var at = root.Transform.Parent; at != null; at = at.Parent)
            foreach (var component in at.Object.Components)
                if (Find(component.GetType()) != null)
                    return component;
        return null;
    }

    /// <summary>Fills the parameters with the template's arguments, then the event's argument, then their defaults.</summary>
    Target? Fit(MethodInfo method)
    {
        var parameters = method.GetParameters();
        var arguments = new object?[parameters.Length];
        // For "OnTab(1)" on an event that gives a bool, OnTab(int tab, bool on) yields the
        // arguments 1 and null with eventAt 1; the null is replaced at each call. -1 means the
        // method does not take the event's value.
        var eventAt = -1;
        for (var i = 0; i < parameters.Length; i++)
        {
            var type = parameters[i].ParameterType;
            if (i < (words?.Length ?? 0))
            {
                try
                {
                    arguments[i] = TemplateValues.Convert(words![i], type);
                }
                catch (FormatException)
                {
                    return null;
                }
            }
            else if (eventAt < 0 && EventType != null && type.IsAssignableFrom(EventType))
                eventAt = i;
            else if (parameters[i].HasDefaultValue)
                arguments[i] = parameters[i].DefaultValue;
            else
                return null;
        }
        return words?.Length > parameters.Length ? null : new(method, arguments, eventAt);
    }

    static void AttachTo<T>(UiEvent<T> announcer, Target target, Component owner)
    {
        if (target.EventAt < 0)
            announcer.AddListener(target.Bind(owner));
        else if (
            target.Arguments.Length == 1
            && target.Method.ReturnType == typeof(void)
            && target.Method.GetParameters()[0].ParameterType == typeof(T)
        )
            announcer.AddListener(target.Method.CreateDelegate<Action<T>>(owner));
        else
            announcer.AddListener(
                (T value) =>
                {
                    // Each call gets its own copy, so the event's value does not end up in the
                    // shared Arguments.
                    var arguments = (object?[])target.Arguments.Clone();
                    arguments[target.EventAt] = value;
                    target.Run(owner, arguments);
                }
            );
    }

    [GeneratedRegex(@"^\s*(?<method>\w+)\s*(\((?<arguments>.*)\))?\s*$")]
    private static partial Regex Call();

    public sealed record Target(MethodInfo Method, object?[] Arguments, int EventAt)
    {
        /// <summary>
        /// A method that returns something goes through Run, which must see a returned Task to
        /// watch it.
        /// </summary>
        public Action Bind(Component owner) =>
            Arguments.Length == 0 && Method.ReturnType == typeof(void) ? Method.CreateDelegate<Action>(owner) : () => Run(owner, Arguments);

        public void Run(Component owner, object?[] arguments)
        {
            // DoNotWrapExceptions lets the handler's own exception through instead of a
            // TargetInvocationException.
            if (
                Method.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, arguments, null) is Task
                {
                    IsCompletedSuccessfully: false
                } work
            )
                Watch(work, owner.Stage, Method);
        }

        /// <summary>Logs an exception from an async handler, which would otherwise be lost.</summary>
        static async void Watch(Task work, Stage stage, MethodInfo method)
        {
            // Run cannot catch an exception that leaves an async void method, so it must be
            // handled here.
            try
            {
                await work;
            }
            catch (Exception e)
            {
                stage.Log.Error($"The handler {method.DeclaringType?.Name}.{method.Name} failed: {e}");
            }
        }
    }
}
