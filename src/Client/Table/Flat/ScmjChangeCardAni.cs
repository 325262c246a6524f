using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>The exchange of three tiles on the flat table: a picture of a stack at each seat slides to the seat that gets it.</summary>
public sealed class ScmjChangeCardAni : ScmjChangeCardAniView
{
    const float Before = 0.2f,
        Slide = 1,
        After = 0.3f;

    public Transform HSZ_D = null!,
        HSZ_R = null!,
        HSZ_U = null!,
        HSZ_L = null!;

    Transform[] Stacks => field ??= [HSZ_D, HSZ_R, HSZ_U, HSZ_L];
    (Vector3 Place, Vector3 Turn)[] Homes => field ??= [.. Stacks.Select(stack => (stack.LocalPosition, stack.LocalRotation))];

    public override void ShowCardByDir(Direction dir)
    {
        if (Stacks.ElementAtOrDefault((int)dir - 1) is not { Object.ActiveSelf: false } stack)
            return;
        stack.Object.SetActive(true);
        App.AudioManager.PlaySound(AudioPath.Chupai);
    }

    public override void Play(int type, Action func, bool mustPlay)
    {
        var seats = (ChangeCardType)type switch
        {
            ChangeCardType.NiShizhen => 1,
            ChangeCardType.ShunShizhen => -1,
            ChangeCardType.DuiJia => 2,
            _ => 0,
        };
        if (seats == 0 || !mustPlay && !Stacks.Any(stack => stack.Object.ActiveSelf))
        {
            Reset();
            func();
            return;
        }
        var homes = Homes;
        var way = Stage.Tweens.Sequence().AppendInterval(Before).AppendCallback(() => App.AudioManager.PlaySound(AudioPath.Fapai));
        for (var i = 0; i < Stacks.Length; i++)
        {
            Stacks[i].Object.SetActive(true);
            var slide = Tween.MoveLocal(Stacks[i], homes[(i + seats + homes.Length) % homes.Length].Place, Slide).With(Eases.InOutSine);
            (i == 0 ? way.Append(slide) : way.Join(slide)).Join(
                Tween.Rotate(Stacks[i], homes[i].Turn + new Vector3(0, 0, 90 * seats), Slide)
            );
        }
        AddSequence(
            way.AppendInterval(After)
                .AppendCallback(() =>
                {
                    Reset();
                    func();
                })
        );
    }

    public override void Reset()
    {
        ClearSequences();
        for (var i = 0; i < Stacks.Length; i++)
        {
            (Stacks[i].LocalPosition, Stacks[i].LocalRotation) = Homes[i];
            Stacks[i].Object.SetActive(false);
        }
    }
}
