using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>
/// Base of the game's own components. When destroyed, it stops its tween sequences and removes the event listeners
/// that were registered with it as target.
/// </summary>
public abstract class BaseBehaviour : Component
{
    Dictionary<float, object>? waitForSecondsDic;
    protected List<Sequence>? sequences = [];

    /// <summary>Takes ownership of a tween sequence, which is stopped when this component is destroyed.</summary>
    public virtual void AddSequence(Sequence sequence)
    {
        sequences?.Add(sequence);
        sequence.Owner = this;
        sequence.AppendCallback(() => RemoveSequence(sequence));
    }

    public virtual void RemoveSequence(Sequence sequence) => sequences?.Remove(sequence);

    /// <summary>Ends the running sequences at once and leaves everything as at their end.</summary>
    public virtual void ClearSequences()
    {
        if (sequences is not { Count: > 0 } running)
            return;
        sequences = [];
        foreach (var sequence in running)
            sequence.Complete();
    }

    protected override void OnDestroy()
    {
        foreach (var sequence in sequences ?? [])
            sequence.Kill();
        sequences = null;
        App.MessageCenter.RemoveListenerByTarget(this);
    }

    /// <summary>Listens until this component is destroyed.</summary>
    protected void Listen(string messageType, MessageDelegate listener) =>
        App.MessageCenter.AddListenerByTarget(messageType, listener, this);

    /// <summary>Listens for one event, or until this component is destroyed.</summary>
    protected void ListenOnce(string messageType, MessageDelegate listener)
    {
        Listen(messageType, listener);
        App.MessageCenter.AddOnce(messageType, listener);
    }

    public object GetWaitForSeconds(float time)
    {
        waitForSecondsDic ??= [];
        return waitForSecondsDic.TryGetValue(time, out var wait) ? wait : waitForSecondsDic[time] = Wait.Seconds(time);
    }

    public object GetWaitForEndOfFrame() => Wait.EndOfFrame;

    public void SetRectTransformPosOffset(Vector2 offset) => Transform.AnchoredPosition += offset;

    [CalledByPatches]
    public void SetRectTransformPos(Vector2 pos) => Transform.AnchoredPosition = pos;

    [CalledByPatches]
    public void SetObjectActive(SceneObject? go, bool flag, Action<bool>? changed = null)
    {
        if (go == null || go.ActiveSelf == flag)
            return;
        go.SetActive(flag);
        changed?.Invoke(flag);
    }

    /// <summary>Creates a non-component view on this component's transform.</summary>
    public T CreateView<T>()
        where T : PureUIView, new()
    {
        var view = new T();
        view.CreateView(Transform);
        return view;
    }
}
