namespace Quorvex.Game;

internal static class TeamColours
{
    /// <summary>Chooses what a unit wears. Who is a phantom is a secret of its side while the match is played.</summary>
    public static T Choose<T>(UnitView view, T blue, T red, T bluePhantom, T redPhantom)
    {
        var data = ClientBattleData.Current;
        var isPhantom = view.Unit?.Def.Phantom == true;
        if (view.Unit is null || view.Unit.Side == data.MainSide) return isPhantom ? bluePhantom : blue;
        return isPhantom && data.IsReplay ? redPhantom : red;
    }
}
