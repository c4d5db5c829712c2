using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>A player's first days, from the first start on.</summary>
public sealed class FirstDaysTests : PlayedGameTest
{
    protected override void AwaitFirstScreen() =>
        Watch("Marigold or the Bridge", static () => Pupil.Line > 0 || Scene.First<UIFormCentralMonitors>()?.IsIdleState() == true);

    [Fact]
    public void Somebody_new_learns_the_game_and_finds_everything_the_day_after()
    {
        StartGame();
        LearnFromMarigold();
        TakeName("Odile");
        OpenFreeCrate();
    }

    static void LearnFromMarigold()
    {
        var pupil = new Pupil();
        Watch("the first battle to end", () =>
        {
            pupil.Act();
            return Scene.First<UIFormVorrakBattleResult>() != null;
        });
        Press<UIFormVorrakBattleResult>(static result => result.ReturnButton);
        AwaitLobby();
    }

    static void TakeName(string name)
    {
        Press("BattleButton");
        Press<UIFormLoginInput>(static form => form.input);
        Write(name);
        Press("OkButton");
        Press<UIFormMessageBox>(static question => question.ButtonYes);
        Press("SuccessButton");
        AwaitLobby();
        Assert.Equal(name, Rules.User.userName);
    }

    static void OpenFreeCrate()
    {
        Press("FreePackStatus");
        Watch("the crate to be empty", static () => Scene.First<UIFormPackInfo>() is { IsAnimating: true, ContentType: UIFormPackInfo.ContentMode.PackContent });
        Press("PackContentCloseButton");
    }
}
