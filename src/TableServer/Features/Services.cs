using System.Reflection;

namespace Lumora.TableServer;

/// <summary>
/// The server's dependency container: one instance of each type. <see cref="GameServer"/> adds the core services; any other
/// class of the server is created on first use, with its constructor's parameters taken from here.
/// Where two features need each other, one takes this class and calls <see cref="Get{T}"/> when it needs the other.
/// </summary>
sealed class Services
{
    readonly Dictionary<Type, object> instances = [];
    readonly List<Type> creating = [];

    public Services() => Add(this);

    /// <summary>Adds existing objects, each under its own class.</summary>
    public void Add(params object[] services)
    {
        foreach (var service in services)
            instances.Add(service.GetType(), service);
    }

    /// <summary>Adds an existing object under its base class or interface.</summary>
    public void AddAs<T>(T service)
        where T : class => instances.Add(typeof(T), service);

    public T Get<T>()
        where T : class => (T)Get(typeof(T));

    public object Get(Type type)
    {
        if (!instances.TryGetValue(type, out var instance))
            instances.Add(type, instance = Create(type));
        return instance;
    }

    object Create(Type type)
    {
        var chain = string.Join(" -> ", creating.Append(type).Select(each => each.Name));
        if (creating.Contains(type))
            throw new InvalidOperationException($"Circular dependency: {chain}. Let one of them take Services and call Get later.");
        var isOurs = type.Namespace?.StartsWith(typeof(Services).Namespace!, StringComparison.Ordinal) == true;
        if (!isOurs || type.IsAbstract || type.GetConstructors() is not [var constructor])
            throw new InvalidOperationException($"Cannot create {chain}: it is no core service and no server class with one constructor.");
        creating.Add(type);
        try
        {
            var arguments = Array.ConvertAll(constructor.GetParameters(), parameter => Get(parameter.ParameterType));
            return constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, arguments, null);
        }
        finally
        {
            creating.Remove(type);
        }
    }
}
