using System.Diagnostics;

namespace Lumora.Client.Framework;

/// <summary>A listener. Two are equal when target and method are, so register method groups: a capturing lambda cannot be removed.</summary>
public delegate void MessageDelegate(object? body);

/// <summary>Receives the name of every dispatched event that has a listener.</summary>
public delegate void MsgListener(string messageType);

/// <summary>
/// The event bus. Events are dispatched by name, on the main thread, in registration order. An exception in a listener ends that
/// dispatch and is logged; it never reaches the sender.
/// </summary>
public sealed class MessageCenter : Singleton<MessageCenter>
{
    /// <summary>A listener that takes longer, in milliseconds, is logged.</summary>
    const int SlowCall = 100;

    readonly Dictionary<string, Listeners> messageMap = [];
    readonly Dictionary<object, List<MessageObj>> messageObjMap = [];
    readonly HashSet<(string Event, MessageDelegate Listener)> onceListeners = [];
    readonly Dictionary<object, MsgListener> msgListeners = [];
    readonly Stopwatch stopWatch = new();

    public void AddListener(string messageType, MessageDelegate? messageDelegate)
    {
        if (messageDelegate == null)
            return;
        if (!messageMap.TryGetValue(messageType, out var listeners))
            messageMap[messageType] = listeners = new();
        if (!listeners.Items.Contains(messageDelegate))
            listeners.Items.Add(messageDelegate);
    }

    /// <summary>Adds a listener that is removed just before its first call, so the call may listen anew, for the next event.</summary>
    public void AddOnce(string messageType, MessageDelegate? messageDelegate)
    {
        if (messageDelegate == null)
            return;
        AddListener(messageType, messageDelegate);
        onceListeners.Add((messageType, messageDelegate));
    }

    /// <summary>Adds a listener tied to a target; a <see cref="BaseBehaviour"/> removes its listeners when it is destroyed.</summary>
    public void AddListenerByTarget(string messageType, MessageDelegate? messageDelegate, object target)
    {
        if (messageDelegate == null)
            return;
        AddListener(messageType, messageDelegate);
        if (!messageObjMap.TryGetValue(target, out var records))
            messageObjMap[target] = records = [];
        records.Add(new(messageType, messageDelegate));
    }

    public void RemoveListener(string messageType, MessageDelegate? messageDelegate)
    {
        if (messageDelegate == null || !messageMap.TryGetValue(messageType, out var listeners))
            return;
        listeners.Remove(messageDelegate);
        onceListeners.Remove((messageType, messageDelegate));
    }

    public void RemoveListenerByTarget(object? target)
    {
        if (target == null || !messageObjMap.Remove(target, out var records))
            return;
        foreach (var record in records)
            RemoveListener(record.Name, record.Dlg);
    }

    public void Clear()
    {
        foreach (var listeners in messageMap.Values)
            listeners.Items.Clear();
        messageMap.Clear();
        onceListeners.Clear();
        messageObjMap.Clear();
    }

    public void AddMsgListenr(object obj, MsgListener listener) => msgListeners.Add(obj, listener);

    public void RemoveMsgListenr(object obj) => msgListeners.Remove(obj);

    public bool ContainsMsgListener(object obj) => msgListeners.ContainsKey(obj);

    /// <summary>Total number of listeners, for finding leaks.</summary>
    public int ListenerCount => messageMap.Values.Sum(l => l.Items.Count);

    public void Dispatch(string messageType, object? body = null)
    {
        if (!messageMap.TryGetValue(messageType, out var listeners))
            return;
        var walk = listeners.Begin();
        HashSet<MessageDelegate>? calledOnce = null;
        try
        {
            for (; listeners.Current(walk) is { } listener; listeners.Next(walk))
            {
                if (calledOnce?.Contains(listener) == true)
                    continue;
                if (onceListeners.Contains((messageType, listener)))
                {
                    RemoveListener(messageType, listener);
                    (calledOnce ??= []).Add(listener);
                }
                Call(messageType, listener, body);
            }
            if (msgListeners.Count > 0)
                foreach (var tap in msgListeners.Values.ToArray())
                    tap(messageType);
        }
        catch (Exception e)
        {
            Log.Error("SendMessage:" + messageType + e.Message + e.StackTrace + e);
        }
        finally
        {
            listeners.End(walk);
        }
    }

    void Call(string messageType, MessageDelegate listener, object? body)
    {
        // A destroyed component drops its listeners only at the end of the frame, but its widgets are gone already.
        if (listener.Target is Component owner && !owner.IsAlive() && messageObjMap.ContainsKey(owner))
            return;
        var name = listener.Method.Name;
        Log.Debug($"监听方法名称：{name}");
        stopWatch.Restart();
        listener(body);
        stopWatch.Stop();
        var ms = stopWatch.ElapsedMilliseconds;
        if (ms > SlowCall)
        {
            var text = $"消息处理时间：total: {ms} ms 消息类型：{messageType} 监听方法：{name}";
            Log.Debug(text);
            App.FileUtils.AppendText(App.FileUtils.GetMessageRuntimeLogPath(), text);
        }
        // ConfigCenter's listener reports its time by itself, if it takes long.
        if (name != "OnConfig")
            Statistic.FuncRunTime(name, ms, "");
    }

    sealed record MessageObj(string Name, MessageDelegate Dlg);

    /// <summary>A listener list that may be changed during a dispatch, nested dispatches included.</summary>
    sealed class Listeners
    {
        readonly List<int> places = [];
        public readonly List<MessageDelegate> Items = [];

        public int Begin()
        {
            places.Add(0);
            return places.Count - 1;
        }

        public void End(int walk) => places.RemoveAt(walk);

        public void Next(int walk) => places[walk]++;

        public MessageDelegate? Current(int walk) => places[walk] < Items.Count ? Items[places[walk]] : null;

        public void Remove(MessageDelegate listener)
        {
            var index = Items.IndexOf(listener);
            if (index < 0)
                return;
            Items.RemoveAt(index);
            for (var i = 0; i < places.Count; i++)
                if (index <= places[i])
                    places[i]--;
        }
    }
}
