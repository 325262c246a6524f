namespace Lumora.Client.Table;

/// <summary>The exchange of three tiles on the flat table: a stack picture at each seat that has chosen, then one animated figure.</summary>
public sealed class ScmjChangeCardAni : ScmjChangeCardAniView
{
    const string FigureName = "zhuan01";

    public SceneObject HSZ_D = null!,
        HSZ_R = null!,
        HSZ_U = null!,
        HSZ_L = null!;

    ArmatureComponent? changeAni;

    /// <summary>By seat: Front, Right, Top, Left.</summary>
    SceneObject[] Stacks => field ??= [HSZ_D, HSZ_R, HSZ_U, HSZ_L];

    public override void ShowCardByDir(Direction dir, bool isAni = true)
    {
        if (Stacks.ElementAtOrDefault((int)dir - 1) is not { ActiveSelf: false } stack)
            return;
        stack.SetActive(true);
        App.AudioManager.PlaySound(AudioPath.Chupai);
    }

    public override void Play(int type, Action func, bool mustPlay)
    {
        var clip = (ChangeCardType)type switch
        {
            ChangeCardType.NiShizhen => "zhuan02",
            ChangeCardType.ShunShizhen => "zhuan03",
            ChangeCardType.DuiJia => "zhuan01",
            _ => null,
        };
        var plays = mustPlay || Stacks.Any(stack => stack.ActiveSelf);
        Reset();
        if (clip == null || !plays || (changeAni ??= CreateFigure()) is not { } figure)
        {
            func();
            return;
        }
        figure.Object.SetActive(true);
        figure.Play(clip);
        figure.OnComplete.AddListener(() =>
        {
            Stop();
            func();
        });
        App.AudioManager.PlaySound(AudioPath.Fapai);
    }

    /// <summary>Also ends a running exchange: after a reconnect its callback would hand out the tiles a second time.</summary>
    public override void Reset()
    {
        Stop();
        foreach (var stack in Stacks)
            stack.SetActive(false);
    }

    /// <summary>Hides the figure without calling back.</summary>
    public void Stop()
    {
        changeAni?.Stop();
        changeAni?.OnComplete.RemoveAllListeners();
        changeAni?.Object.SetActive(false);
    }

    ArmatureComponent? CreateFigure()
    {
        var made = App.DragonManager.CreateAnimationObject(FigureName + "_ske.json", FigureName + "_tex.json", isUGUI: true);
        made?.Transform.SetParent(Transform);
        return made;
    }
}
