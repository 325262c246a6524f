namespace Lumora.Client.TableUi;

/// <summary>One kind of tile in the counter, and how many of it are unseen.</summary>
public sealed class JiPaiQiCard : Component
{
    public Image tileImage = null!,
        numImage = null!,
        maskImage = null!;

    [SetByCode]
    public int Cid = 1;

    int num = 4;

    public int Num
    {
        get => num;
        internal set => num = Math.Max(0, value);
    }

    public void SetCardNumber()
    {
        tileImage.Sprite = $"TileFace_{Cid}";
        numImage.Sprite = $"recard_num_01_{num}";
        maskImage.Object.SetActive(num == 0);
    }
}
