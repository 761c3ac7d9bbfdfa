using System.Globalization;
using System.Text;

namespace Protocol.GameWebAndClient;

/// <summary>The kinds that end in Code share a code with which others join the sender.</summary>
public enum ChatType
{
    Normal, ClanPromotion, PvpCode, LabyrinthCode, DungeonCode, StartMaintenance, ClanDungeonCode, Max,
}

public interface IChat
{
    long Id { get; set; }
    string SenderName { get; set; }
    Regions Region { get; set; }
    ChatType ChatType { get; set; }
    string Content { get; set; }
    int Code { get; set; }
    long CreatedTime { get; set; }
    int StageNo { get; set; }
}

/// <summary>A message to every player of the region.</summary>
public sealed class GlobalChat : IChat
{
    public long Id { get; set; }
    public string SenderName { get; set; } = "";
    public Regions Region { get; set; }
    public ChatType ChatType { get; set; }
    public string Content { get; set; } = "";
    public int Code { get; set; }
    public int StageNo { get; set; }
    public long CreatedTime { get; set; }
}

/// <summary>A message to the sender's clan.</summary>
public sealed class ClanChat : IChat
{
    public long Id { get; set; }
    public string SenderName { get; set; } = "";
    public Regions Region { get; set; }
    public ChatType ChatType { get; set; }
    public string Content { get; set; } = "";
    public int Code { get; set; }
    public long CreatedTime { get; set; }
    public int StageNo { get; set; }
}

/// <summary>A message between two players.</summary>
public sealed class PrivateChat : IChat
{
    public long Id { get; set; }
    public string SenderName { get; set; } = "";
    public string ReceiverName { get; set; } = "";
    public Regions Region { get; set; }
    public ChatType ChatType { get; set; }
    public string Content { get; set; } = "";
    public int Code { get; set; }
    public int StageNo { get; set; }
    public long CreatedTime { get; set; }
}

/// <summary>The message that the client sends.</summary>
public sealed class ChatRequest
{
    public ChatType ChatType { get; set; }
    public string Content { get; set; } = "";
    public int Code { get; set; }
    public int StageNo { get; set; }

    /// <summary>Nothing of the text can be seen.</summary>
    public static bool IsBlank(string text) => text.EnumerateRunes().All(static letter =>
        Rune.GetUnicodeCategory(letter) is UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
            or UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.NonSpacingMark or UnicodeCategory.OtherNotAssigned
        || letter.Value is 0x115F or 0x1160 or 0x3164 or 0xFFA0 or 0x2800); // fillers, which count as letters, and an empty braille cell
}

/// <summary>How far one private conversation has been read; all ids are -1 before its first message.</summary>
public sealed class PrivateChatInfo
{
    public string RelatedNickname { get; set; } = "";
    public long RecentReadChatId { get; set; }
    public long RecentChatId { get; set; }
    public long ExitedChatId { get; set; }
}

public sealed class PrivateChatBundle(PrivateChatInfo info, List<PrivateChat> chats)
{
    public PrivateChatInfo Info { get; set; } = info;
    public List<PrivateChat> Chats { get; set; } = chats;
}

public sealed class GlobalChatRestriction
{
    public ChatType ChatType { get; set; }
    public int UsedCountOfToday { get; set; }
}
