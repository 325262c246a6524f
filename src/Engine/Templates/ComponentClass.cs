/*
 * Reflects over a component class and keeps what templates need to set its members. Of returns the
 * cached entry for a type; its constructor wraps writable public fields and properties, and events
 * that can be read, as Member objects and files them through Enter. Find serves look-ups by name,
 * References feeds the binding by name, and Member carries the delegates that read and write a
 * value on a given owner. Whether a member must be bound is worked out only when asked, since that
 * may construct the component.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using Lumora.Engine.Ui;

namespace Lumora.Engine;

/// <summary>The members of a component class that templates can set or bind. Cached for each class.</summary>
sealed class ComponentClass
{
    static readonly ConcurrentDictionary<Type, ComponentClass> known = [];

    readonly Dictionary<string, Member> exact = [];
    /// <summary>
    /// Names that differ only in case share one entry here, and the one entered last wins; Find
    /// therefore asks the exact table first.
    /// </summary>
    readonly Dictionary<string, Member> loose = new(StringComparer.OrdinalIgnoreCase);
    readonly List<Member> references = [];

    public static ComponentClass Of(Type type) => known.GetOrAdd(type, t => new(t));

    /// <summary>Fields and properties that hold objects, components, templates, or lists of them.</summary>
    public IReadOnlyList<Member> References => references;

    public IEnumerable<string> Names => exact.Keys;

    /// <summary>Finds a member by exact name, then ignoring case; an event also matches without its "On".</summary>
    public Member? Find(string name) =>
        exact.GetValueOrDefault(name)
        ?? loose.GetValueOrDefault(name)
        ?? (loose.GetValueOrDefault("On" + name) is { IsEvent: true } named ? named : null);

    ComponentClass(Type type)
    {
        // One instance serves the checks of all fields. It is made only when a check has passed
        // the cheaper tests before it, so most look-ups run no component constructor.
        var fresh = new Lazy<object?>(() => Make(type));
        var nullability = new NullabilityInfoContext();
        foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            // A template cannot assign a read-only field, but an event only has to be readable.
            if (field.IsInitOnly && !IsEvent(field.FieldType))
                continue;
            Enter(
                new(field, field.FieldType, field.GetValue, field.SetValue)
                {
                    // A field with an initial value need not be bound by the template.
                    Required = new(() =>
                        !field.FieldType.IsValueType
                        && !field.IsDefined(typeof(SetByCodeAttribute))
                        && nullability.Create(field).WriteState == NullabilityState.NotNull
                        && fresh.Value is { } made
                        && field.GetValue(made) == null
                    ),
                }
            );
        }
        foreach (var property in type.GetProperties(BindingFlags.Public | BindingFlags.Instance))
        {
            if (property.GetIndexParameters().Length > 0)
                continue;
            if (IsEvent(property.PropertyType) ? !property.CanRead : property.SetMethod is not { IsPublic: true })
                continue;
            // A property never has to be bound, and one without a getter reads as null.
            Enter(
                new(property, property.PropertyType, property.CanRead ? property.GetValue : _ => null, property.SetValue)
                {
                    Required = new(false),
                }
            );
        }
    }

    static bool IsEvent(Type type) => typeof(UiEventBase).IsAssignableFrom(type);

    /// <summary>
    /// A member marked SetByCode can still be found by name, but it stays out of References, so it
    /// is not bound by name.
    /// </summary>
    void Enter(Member member)
    {
        exact[member.Name] = member;
        loose[member.Name] = member;
        if (member.IsReference && !member.Info.IsDefined(typeof(SetByCodeAttribute)))
            references.Add(member);
    }

    /// <summary>
    /// Null means that the constructor threw or that there is none without parameters. The initial
    /// values are then unknown, and no field of the class counts as required.
    /// </summary>
    static object? Make(Type type)
    {
        try
        {
            return Activator.CreateInstance(type);
        }
        catch (Exception e) when (e is TargetInvocationException or MissingMethodException)
        {
            return null;
        }
    }

    public sealed class Member
    {
        public Member(MemberInfo info, Type type, Func<object, object?> get, Action<object, object?> set)
        {
            Info = info;
            Type = type;
            Get = get;
            Set = set;
            IsEvent = IsEvent(type);
            // Text[] and List<Text> both give Text; any other type, a subclass of List<T>
            // included, stands for itself.
            ItemType =
                type.IsArray ? type.GetElementType()!
                : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
                : type;
            IsReference =
                !IsEvent
                && (
                    typeof(Component).IsAssignableFrom(ItemType)
                    || ItemType == typeof(SceneObject)
                    || ItemType == typeof(Transform)
                    || ItemType == typeof(Template)
                );
        }

        public MemberInfo Info { get; }
        public string Name => Info.Name;
        public Type Type { get; }

        /// <summary>The element type of a list; otherwise the member's own type.</summary>
        public Type ItemType { get; }

        public bool IsList => ItemType != Type;
        public bool IsReference { get; }
        public bool IsEvent { get; }
        /// <summary>
        /// Lazy because the answer may need an instance of the component, which a successful
        /// binding never asks for.
        /// </summary>
        public required Lazy<bool> Required { private get; init; }
        public bool MustBeBound => Required.Value;
        public Func<object, object?> Get { get; }
        public Action<object, object?> Set { get; }

        /// <summary>Fills an array or list member. An array that the class initialised longer keeps its length.</summary>
        public void SetList(object owner, object?[] items)
        {
            if (Type.IsArray)
            {
                // With 3 items and an initial array of 5, the new array has 5 slots and the last
                // two are null; the initial elements are not carried over.
                var length = Math.Max(items.Length, (Get(owner) as Array)?.Length ?? 0);
                var array = Array.CreateInstance(ItemType, length);
                Array.Copy(items, array, items.Length);
                Set(owner, array);
                return;
            }
            // An existing list is emptied and reused, so initial entries are lost but other
            // holders of that list see the new items.
            var list = Get(owner) as IList ?? (IList)Activator.CreateInstance(Type)!;
            list.Clear();
            foreach (var item in items)
                list.Add(item);
            Set(owner, list);
        }
    }
}
