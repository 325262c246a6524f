namespace Lumora.Client.Framework;

/// <summary>Lets toggles, tabs and drop-down lists click when pressed. A <see cref="BaseButton"/> makes its own sound.</summary>
sealed class PressSounds : IFeatureSetup
{
    public void Register(FeatureHooks hooks) => Stage.Current.Single<FlatWorld>().ButtonPressed.AddListener(Play);

    static void Play(Button pressed)
    {
        if (pressed is not BaseButton)
            App.AudioManager.PlaySound(AudioPath.WinOpenNew);
    }
}
