namespace Lumora.Client.TableUi;

/// <summary>A kind of tile in its winner's row of the result, with the number of wins on it where there were several.</summary>
public sealed class RowWonTile : BaseBehaviour
{
    const float Proportion = 1.5f;

    public SceneObject times = null!;
    public Text timesText = null!;

    public void Show(int cid, int wins, float width)
    {
        Object.GetComponent<Image>()!.Sprite = ShowCardItem.FaceOf(cid);
        Transform.Width = width;
        Transform.Height = width * Proportion;
        times.SetActive(wins > 1);
        timesText.Value = wins.ToString();
    }
}
