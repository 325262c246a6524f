namespace Lumora.Client.Login;

/// <summary>A friend's game has no lobby for its guests: who leaves the table there is at home again.</summary>
sealed class VisitSetup : IFeatureSetup
{
    public void Register(FeatureHooks hooks) =>
        hooks.PrepareScene.Add(
            SceneConst.Hall,
            enter =>
            {
                if (Visits.Current.IsGuest)
                    Visits.Current.GoHome();
                else
                    enter();
            }
        );
}
