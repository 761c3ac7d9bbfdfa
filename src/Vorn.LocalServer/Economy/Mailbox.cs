/*
 * Puts mails with goods into a player's own list, shows them to the client and hands over what
 * they hold. Both Send methods store only names or an amount; the player's goods do not change
 * until TryOpen, which passes mails that name a template to RewardGiver and plain amounts to
 * GiveAmount. A mail's time starts when Show first presents it, so List changes the mails it
 * shows. IsOver then decides for List, TryOpen and RemoveOldest alike whether that time has run
 * out.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Economy;

internal sealed class Mailbox(TimeProvider clock, RewardGiver giver, ClanRegister clans)
{
    /// <summary>
    /// Counted in ids, not in mails present: with LastMailId at 250, only ids up to 150 may be
    /// removed, and of these only the mails that are over.
    /// </summary>
    private const int MailsToKeep = 100;

    /// <summary>One of the two names what is in the mail.</summary>
    /// <param name="names">Fill the placeholders of the title.</param>
    public Mail Send(Player player, StringsTemplate title, RewardsTemplate reward, BoxesTemplate box, params object[] names)
    {
        // A valid reward wins over the box, as it does in RewardGiver.Give. The amount shown is
        // ValueMax, though the real one is drawn on opening: a reward of 10 to 20 is announced as
        // 20 and may bring 12.
        var kind = reward.IsInvalid() ? SystemEnums.ItemType.Box : KindOf(reward.RewardType);
        var mail = new Mail
        {
            Id = ++player.LastMailId,
            Title = title.Get(player.Language, names),
            Kind = kind,
            ObjectId = kind switch
            {
                SystemEnums.ItemType.Box => box.Id,
                SystemEnums.ItemType.CharacterSkin => reward.SkinConditionalRef.Id,
                _ => 0,
            },
            Amount = reward.IsInvalid() ? 1 : reward.ValueMax,
            Reward = reward.StringId,
            Box = box.StringId,
        };
        player.Mails.Add(mail);
        return mail;
    }

    /// <param name="kind">Gold, gems or clan points.</param>
    public void Send(Player player, StringsTemplate title, SystemEnums.ItemType kind, int amount) => player.Mails.Add(new Mail
    {
        Id = ++player.LastMailId,
        Title = title.Get(player.Language),
        Kind = kind,
        Amount = amount,
    });

    /// <summary>
    /// Mails not shown before pass the filter, and Show starts their time here.
    /// </summary>
    public List<PostData> List(Player player) => [.. player.Mails.Where(mail => !IsOver(mail)).Select(Show)];

    /// <summary>To its owner, whose time to open it begins with that.</summary>
    public PostData Show(Mail mail)
    {
        var now = clock.GetUtcNow();
        // Begins once only: showing the mail again must not give it a new term.
        if (mail.Time.Begun == default)
            mail.Time.Begin(now, TimeSpan.FromSeconds(Consts.DefaultPostTimeToLive));
        return new PostData
        {
            Id = mail.Id,
            SenderType = PostSenderType.System,
            SenderNickname = Consts.System,
            Content = mail.Title,
            ItemType = mail.Kind,
            ObjectId = mail.ObjectId,
            Amount = mail.Amount,
            LeftTime = (int)mail.Time.LeftAt(now).TotalSeconds,
        };
    }

    /// <summary>Hands over what is in the mail, which is gone then.</summary>
    public ReceivePostFailReason TryOpen(Player player, long id, out SystemEnums.ItemType kind, out Rewards given)
    {
        (kind, given) = (default, new Rewards());
        if (player.Mails.Find(mail => mail.Id == id) is not { } mail)
            return ReceivePostFailReason.NotFound;
        if (IsOver(mail))
            return ReceivePostFailReason.TimeExpired;

        // With neither name there is no template to look up, and Amount itself is paid.
        if (mail is { Reward: "", Box: "" })
            GiveAmount(player, mail, given);
        else
            giver.Give(player, TemplateContainer<RewardsTemplate>.Find(mail.Reward), TemplateContainer<BoxesTemplate>.Find(mail.Box), given);
        // Comes after the giving, so that an exception there leaves the mail in the list. Once it
        // is gone, the same id yields NotFound.
        player.Mails.Remove(mail);

        // The client applies only what the kind names. A box may turn out to hold a currency.
        kind = given switch
        {
            { Gold: > 0 } => SystemEnums.ItemType.Gold,
            { Cash: > 0 } => SystemEnums.ItemType.Cash,
            { CardOfPve: > 0 } => SystemEnums.ItemType.CardOfPve,
            _ => mail.Kind,
        };
        return ReceivePostFailReason.Success;
    }

    private void GiveAmount(Player player, Mail mail, Rewards given)
    {
        switch (mail.Kind)
        {
            case SystemEnums.ItemType.Gold:
                // given.Gold is set, not added to, which loses nothing because TryOpen passes a
                // new Rewards.
                player.Resources.Gold += given.Gold = mail.Amount;
                break;
            case SystemEnums.ItemType.Cash:
                player.Resources.Cash += given.Cash = mail.Amount;
                break;
            // Whatever is neither Gold nor Cash is paid as clan points, so a new kind of plain
            // amount needs its own case.
            default:
                clans.GivePoints(player, mail.Amount, given);
                break;
        }
    }

    /// <summary>Mails that have run out are only hidden until many others have come: the clock may be wrong.</summary>
    public void RemoveOldest(Player player) => player.Mails.RemoveAll(mail => mail.Id <= player.LastMailId - MailsToKeep && IsOver(mail));

    /// <summary>
    /// A mail that was not shown yet has no term and cannot be over, however long ago it was sent.
    /// </summary>
    private bool IsOver(Mail mail) => mail.Time.Begun != default && mail.Time.LeftAt(clock.GetUtcNow()) == TimeSpan.Zero;

    private static SystemEnums.ItemType KindOf(RewardType type) => type switch
    {
        RewardType.Gold => SystemEnums.ItemType.Gold,
        RewardType.Cash => SystemEnums.ItemType.Cash,
        RewardType.CardOfPve => SystemEnums.ItemType.CardOfPve,
        RewardType.CharacterExp => SystemEnums.ItemType.CharacterExp,
        RewardType.CharacterExpOfTier => SystemEnums.ItemType.CharacterExpOfTier,
        RewardType.FirstHeroExp => SystemEnums.ItemType.FirstHeroExp,
        RewardType.FirstHeroSkin => SystemEnums.ItemType.FirstHeroSkin,
        RewardType.CharacterSkin or RewardType.CharacterSkinSpecific => SystemEnums.ItemType.CharacterSkin,
        RewardType.CharacterSkillSpecific => SystemEnums.ItemType.CharacterSkillSpecific,
        _ => SystemEnums.ItemType.CharacterSkill,
    };
}
