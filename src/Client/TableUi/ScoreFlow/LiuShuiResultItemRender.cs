namespace Lumora.Client.TableUi;

/// <summary>One line of a round's result: a win or a horse, without an amount of its own.</summary>
public sealed class LiuShuiResultItemRender : Component
{
    public Text title = null!,
        beishu = null!,
        fangwei = null!;

    public void DataChanged(LiuShuiData data)
    {
        title.Value = data.title;
        beishu.Value = data.beishu;
        fangwei.Value = data.fangwei;
    }
}
