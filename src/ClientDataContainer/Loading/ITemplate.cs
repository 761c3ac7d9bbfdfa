/// <summary>A record of the game data, with its two keys.</summary>
public interface ITemplate
{
    int Id { get; }

    string StringId { get; }

    /// <summary>Finds the records of other tables that this one names.</summary>
    void MakeReference();

    /// <summary>Builds what follows from the references; comes right after them.</summary>
    void Join();
}
