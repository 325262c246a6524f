using System.Reflection;
using Lumora.Engine.Testing;
using Lumora.Tool.Audit;

namespace Lumora.Tool.Scripts;

/// <summary>One client that a script plays: its game, and a driver that knows every method marked with <see cref="StepAttribute"/>.</summary>
sealed class ScriptClient
{
    static readonly (MethodInfo Method, StepAttribute Step)[] steps =
    [
        .. from type in typeof(ScriptClient).Assembly.GetTypes()
        from method in type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
        let step = method.GetCustomAttribute<StepAttribute>()
        where step != null
        orderby type.Name, method.MetadataToken
        select (method, step),
    ];

    readonly Dictionary<Type, object> stepClasses = [];

    public ScriptClient(ScriptRun run, string name, BoxedGame game)
    {
        (Run, Name, Game, Driver, Audit) = (run, name, game, new(game), new(game));
        PaymentAudit.Watch(game);
        foreach (var (method, step) in steps)
            if (!Driver.More.TryAdd(step.Word, rest => method.CreateDelegate<Action<string>>(Steps(method.DeclaringType!))(rest)))
                throw new ArgumentException($"Two steps are called \"{step.Word}\"; one is in {method.DeclaringType!.Name}.");
    }

    /// <summary>The marked steps, for the help page.</summary>
    public static string Help =>
        string.Join('\n', steps.Select(s => $"{s.Step.Usage, -24} {s.Step.Help.Replace("\n", "\n" + new string(' ', 25))}"));

    public ScriptRun Run { get; }
    public string Name { get; }
    public BoxedGame Game { get; }
    public Driver Driver { get; }
    public TableAudit Audit { get; }

    /// <summary>This client's instance of a class of steps.</summary>
    public T Steps<T>() => (T)Steps(typeof(T));

    /// <summary>Runs one step on this client, whichever client is current.</summary>
    public void Do(string step) => Game.AsCurrent(() => Driver.Do(step));

    object Steps(Type type)
    {
        if (!stepClasses.TryGetValue(type, out var instance))
            stepClasses[type] = instance = Activator.CreateInstance(type, this)!;
        return instance;
    }
}
