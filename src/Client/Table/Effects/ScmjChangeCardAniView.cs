using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Shows the Sichuan exchange of three tiles. Creates the 3D animation when it is first needed and removes it afterwards.</summary>
public class ScmjChangeCardAniView : BaseBehaviour
{
    const float PauseBeforeMoving = 0.2f;

    /// <summary>From the server's result until the tiles lie in the new hands, in seconds.</summary>
    internal const float Length = PauseBeforeMoving + ScmjChangeCardAni3D.Length + FrontHandViewAbility.ExchangedTime;

    ScmjChangeCardAni3D? changeCardAni3D;

    /// <summary>Shows the three tiles that a seat has put down.</summary>
    public virtual void ShowCardByDir(Direction dir, bool isAni = true) => (changeCardAni3D ??= Create())?.ShowCardByDir(dir, isAni);

    /// <param name="type">The <see cref="ChangeCardType"/>.</param>
    /// <param name="func">Called when the tiles have arrived.</param>
    /// <param name="mustPlay">Also when nobody's tiles lie there yet.</param>
    public virtual void Play(int type, Action func, bool mustPlay)
    {
        if (mustPlay)
            changeCardAni3D ??= Create();
        if (changeCardAni3D is not { } animation || !Enum.IsDefined((ChangeCardType)type) || type == 0)
        {
            Reset();
            func();
            return;
        }
        foreach (var seat in GameUtils.GetDirectionArray())
            animation.ShowCardByDir(seat);
        AddSequence(Stage.Tweens.Sequence().AppendInterval(PauseBeforeMoving).AppendCallback(() => animation.Play(type, func)));
    }

    public virtual void Reset()
    {
        ClearSequences();
        if (changeCardAni3D.IsAlive())
        {
            changeCardAni3D!.Reset();
            changeCardAni3D.Object.Destroy();
        }
        changeCardAni3D = null;
    }

    static ScmjChangeCardAni3D? Create() =>
        View is { } table ? new SceneObject(nameof(ScmjChangeCardAni3D), table.Transform).AddComponent<ScmjChangeCardAni3D>() : null;
}
