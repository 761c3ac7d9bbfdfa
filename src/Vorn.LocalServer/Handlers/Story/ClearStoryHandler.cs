/*
 * Records the stars a player earns in a story stage and mails a reward for each star completed for
 * the first time. A stage counts only if the one before it is already stored. The first clear of
 * the base stage also sends the tournament gift. The answer carries the stored stars, which may be
 * more than those just earned.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Tournaments;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Story;

internal sealed class ClearStoryHandler(Mailbox mailbox, Tournament tournament) : IHandler<ClearStory, ClearStoryResponse>
{
    private const int TournamentRewards = 30554;
    private const string TournamentGift = "TournamentFirstBox";

    public ClearStoryResponse Handle(Player player, ClearStory request)
    {
        var stage = TemplateContainer<StagesTemplate>.Find(request.StageStars.TemplateId);
        var earned = request.StageStars.Stars;
        // The loop below pairs stars and conditions by index, so their counts must be equal. A run
        // without a completed star is not a clear.
        if (stage.IsInvalid() || earned.Count != stage.StarCondition.Count || !earned.Exists(star => star.Completed))
            return new() { FailReason = FailReasons.Unknown };
        // Relies on stage ids that follow each other without gaps: stage N needs a stored entry
        // for N - 1, and only the base stage needs none.
        if (stage.Id != Consts.BaseStageId && FindStars(player, stage.Id - 1) is null)
            return new() { FailReason = FailReasons.NotReached };

        var stored = FindStars(player, stage.Id);
        if (stored is null)
        {
            stored = new StageStars { TemplateId = stage.Id };
            // The new entry needs its stars before the loop reads them by index.
            stored.CreateDummyStars();
            player.Stages.Add(stored);
            if (stage.Id == Consts.BaseStageId)
                InviteToTournament(player);
        }

        for (var i = 0; i < earned.Count; i++)
        {
            // Stars are added but never taken back or rewarded twice: if the first is stored and
            // the first and third are earned now, only the third sends a mail.
            if (!earned[i].Completed || stored.Stars[i].Completed)
                continue;

            stored.SetStarCompleted(i, true);
            var star = stage.StarCondition[i];
            mailbox.Send(
                player, TemplateContainer<StringsTemplate>.Find("StarMail"), star.RewardConditionalRef, star.RewardBoxConditionalRef,
                TemplateContainer<StringsTemplate>.Find(stage.StringId).Get(player.Language));
        }

        // FirstMatch comes with every clear of the base stage, the gift only with the first.
        return new() { Ok = true, StageStars = stored, FirstMatch = stage.Id == Consts.BaseStageId ? tournament.ShowToday(player) : null };
    }

    private void InviteToTournament(Player player) => mailbox.Send(
        player, TemplateContainer<StringsTemplate>.Find(TournamentRewards), TemplateContainer<RewardsTemplate>.Find(""),
        TemplateContainer<BoxesTemplate>.Find(TournamentGift));

    /// <summary>
    /// Null means that the stage has not been cleared yet.
    /// </summary>
    private static StageStars? FindStars(Player player, int stageId) => player.Stages.Find(stage => stage.TemplateId == stageId);
}
