namespace Lumora.Client.TableUi;

/// <summary>The task of a coin match. Not built yet.</summary>
public class MatchTask : BaseBehaviour
{
    public virtual void ShowClose() { }

    /// <summary>It may open by itself now.</summary>
    public static bool IsCanShowPop
    {
        get => Stage.Current.Single<Allowed>().Pop;
        set => Stage.Current.Single<Allowed>().Pop = value;
    }

    sealed class Allowed
    {
        public bool Pop;
    }
}
