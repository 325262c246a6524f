/*
 * Shows one voter's answer by switching three icons.
 */
namespace Lumora.Client.TableUi;

/// <summary>One voter's state: undecided, for or against.</summary>
public sealed class VoteSeat : Component
{
    public IconBase IconBase = null!;
    public Text NameText = null!;
    public SceneObject think = null!,
        agreeIcon = null!,
        disagreeIcon = null!;

    /// <summary>
    /// Either answer hides think for good, as nothing here turns it on again.
    /// </summary>
    public void Show(bool agrees)
    {
        think.SetActive(false);
        agreeIcon.SetActive(agrees);
        disagreeIcon.SetActive(!agrees);
    }
}
