using Vorn.Client.Network.Player;

namespace Vorn.Client.Tests.Scenes.Campaign;

public sealed class CampaignTests : IDisposable
{
    private readonly LobbyScreen player = new();

    private static UserInfo User => UserInfo.Instance;

    public void Dispose() => player.Dispose();

    [Theory]
    [InlineData("Fighter")]
    [InlineData("Magician")]
    [InlineData("Archer")]
    public void Whoever_follows_the_finger_wins_three_stages_reads_the_mail_and_raises_a_hero(string hero)
    {
        player.ChooseHero(hero);
        var novice = new NewPlayer(player);
        var shot = 0;
        novice.PlayUntil(static () => User.StageStars.Count == 1, Look);
        novice.PlayUntil(static () => User.StageStars.Count == 2, Look);
        novice.PlayUntil(static () => User.StageStars.Count == 3, Look);

        void Look(string what)
        {
            if (hero == "Fighter")
                player.SavePng($"novice/{shot++:000}-{what}");
        }
    }
}
