namespace GameContents.Battle.Units;

/// <summary>A cell of the row. Shared by reference: a move gives the unit another one.</summary>
public sealed class Position(int initialX)
{
    private int x = initialX;

    public int GetX() => x;

    public void SetX(int x) => this.x = x;
}

public enum MoveReason { Moved, Pulled, Pushed, Flash, Teleport, Max }
