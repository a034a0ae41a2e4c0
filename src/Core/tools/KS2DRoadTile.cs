/*
 * Chooses a tile type by comparing a cell's eight neighbours with a table of patterns. CheckTile
 * works the neighbours out from a cell number and a set of filled cells, while GetTileType takes
 * them ready-made; both end in Find. Patterns and neighbours are packed into bits in the same
 * order, row by row from the top left without the cell itself, so a match is two mask tests.
 */
namespace Quorvex;

/// <summary>Picks the tile of a road or border that joins its filled neighbours on a square grid.</summary>
public sealed class KS2DRoadTile
{
    /// <summary>
    /// The position of a name is the index of its pattern in Patterns, so the two must change
    /// together. MAX comes after the 47 types, has no pattern and is not returned.
    /// </summary>
    public enum TILE_TYPE
    {
        SINGLE, ENDTOP, ENDRIGHT, ENDDOWN, ENDLEFT, SIDES_UPDOWN, SIDES_LEFTRIGHT, CORNER_UR, CORNER_DR, CORNER_DL,
        CORNER_UL, JUNCTION_ULR, JUNCTION_RUD, JUNCTION_DLR, JUNCTION_LUD, CRISSING, FULL, ONESIDE_UP, ONESIDE_DOWN,
        ONESIDE_RIGHT, ONESIDE_LEFT, CORNER2_UR, CORNER2_DR, CORNER2_DL, CORNER2_UL, JUNCTION2_ULR, JUNCTION2_RUD,
        JUNCTION2_DLR, JUNCTION2_LUD, JUNCTION3_ULR, JUNCTION3_RUD, JUNCTION3_DLR, JUNCTION3_LUD, CRISSING2_LT, CRISSING2_RT,
        CRISSING2_RD, CRISSING2_LD, CRISSING3_LT, CRISSING3_RT, CRISSING3_RD, CRISSING3_LD, CROSSING4_LTRD, CROSSING4_RTLD,
        CROSSING5_LTRT, CROSSING5_RTRD, CROSSING5_RDLD, CROSSING5_LDLT, MAX,
    }

    // What each type asks of its neighbours, row by row around the cell: X filled, - empty, ? either.
    private static readonly string[] Patterns =
    [
        "?-? - - ?-?", "?X? - - ?-?", "?-? - X ?-?", "?-? - - ?X?",
        "?-? X - ?-?", "?X? - - ?X?", "?-? X X ?-?", "?X- - X ?-?",
        "?-? - X ?X-", "?-? X - -X?", "-X? X - ?-?", "-X- X X ?-?",
        "?X- - X ?X-", "?-? X X -X-", "-X? X - -X?", "-X- X X -X-",
        "XXX X X XXX", "XXX X X ?-?", "?-? X X XXX", "?XX - X ?XX",
        "XX? X - XX?", "?XX - X ?-?", "?-? - X ?XX", "?-? X - XX?",
        "XX? X - ?-?", "-XX X X ?-?", "?X- - X ?XX", "?-? X X XX-",
        "XX? X - -X?", "XX- X X ?-?", "?XX - X ?X-", "?-? X X -XX",
        "-X? X - XX?", "-XX X X XXX", "XX- X X XXX", "XXX X X XX-",
        "XXX X X -XX", "XX- X X -X-", "-XX X X -X-", "-X- X X -XX",
        "-X- X X XX-", "-XX X X XX-", "XX- X X -XX", "-X- X X XXX",
        "XX- X X XX-", "XXX X X -X-", "-XX X X -XX",
    ];

    private static KS2DRoadTile? instance;

    /// <summary>
    /// Two masks of eight bits for each pattern; a ? is in neither. "?X? - - ?-?" gives Filled 64
    /// (top) and Empty 26 (left 16, right 8, down 2).
    /// </summary>
    private readonly (int Filled, int Empty)[] types =
        Array.ConvertAll(Patterns, static pattern => (Bits(pattern, 'X'), Bits(pattern, '-')));

    private KS2DRoadTile() { }

    public static KS2DRoadTile Instance => instance ??= new();

    /// <summary>
    /// The next use of Instance builds a new object; references already taken go on working.
    /// </summary>
    public static void Release() => instance = null;

    /// <summary>The first type that suits the neighbours, or <see cref="TILE_TYPE.SINGLE"/>.</summary>
    public TILE_TYPE GetTileType(
        bool leftTop, bool top, bool rightTop, bool left, bool right, bool leftDown, bool down, bool rightDown) =>
        Find([leftTop, top, rightTop, left, right, leftDown, down, rightDown]);

    /// <summary>The tile of a cell, with cells numbered row by row and nothing filled beyond the edges.</summary>
    public TILE_TYPE CheckTile(int id, ICollection<int> filled, int rows, int columns)
    {
        // With 5 columns, cell 7 is in row 1, column 2. Zero columns throw.
        var (y, x) = Math.DivRem(id, columns);
        return GetTileType(
            Filled(-1, -1), Filled(0, -1), Filled(1, -1), Filled(-1, 0), Filled(1, 0), Filled(-1, 1), Filled(0, 1), Filled(1, 1));

        // The edges are tested before the lookup, because numbers run on from row to row: with 5
        // columns, the cell left of 5 would otherwise be 4, the end of the row above.
        bool Filled(int dx, int dy) =>
            x + dx >= 0 && x + dx < columns && y + dy >= 0 && y + dy < rows && filled.Contains(id + dx + dy * columns);
    }

    private TILE_TYPE Find(ReadOnlySpan<bool> neighbours)
    {
        var bits = 0;
        // The first neighbour ends up in the highest bit, as in Bits; another order here would
        // match the wrong patterns.
        foreach (var filled in neighbours)
            bits = bits << 1 | (filled ? 1 : 0);
        // With just the top filled, bits is 64: SINGLE fails because it wants the top empty, and
        // index 1, ENDTOP, fits.
        var type = Array.FindIndex(types, type => (bits & type.Filled) == type.Filled && (bits & type.Empty) == 0);
        return type < 0 ? TILE_TYPE.SINGLE : (TILE_TYPE)type;
    }

    private static int Bits(string pattern, char mark)
    {
        var bits = 0;
        // Blanks only space the pattern out and must not take up a bit, or the masks would no
        // longer line up with the neighbours.
        foreach (var sign in pattern)
            if (sign != ' ') bits = bits << 1 | (sign == mark ? 1 : 0);
        return bits;
    }
}
