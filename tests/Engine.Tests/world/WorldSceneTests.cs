using System.Numerics;
using Quorvex;

namespace Engine.Tests;

public sealed class WorldSceneTests : IDisposable
{
    private readonly Quorvex.Engine engine = Quorvex.Engine.Headless();

    public WorldSceneTests() => World.Use(
        ArtFolder.Open(Path.Combine(HouseArt.Folder, "..", "battle")), MeshCache.Open(ContentFolder.PathOf(ContentFolder.Meshes)));

    public void Dispose() => engine.Dispose();

    [Fact]
    public void A_tap_finds_the_nearest_box_from_both_seats()
    {
        foreach (var side in (int[])[0, 1])
        {
            float toOwn = side == 0 ? -1 : 1;
            var camera = Place<Camera>(new(0, 51.8f, 41.6f * toOwn));
            camera.Slant = .42f;
            camera.Node.LookAt(new(0, 0, 4 * toOwn));
            Assert.True(Vector2.Distance(Seats.Of(side).ToScreen(new(3, 1, 5)), camera.View.ToScreen(new(3, 1, 5))) < .01f);

            var ground = Place<BoxCollider>(default);
            ground.Size = new(18, 0, 30); // no thickness
            var tower = Place<BoxCollider>(new(5, 1.5f, 9));
            tower.Size = new(2, 3, 2);
            tower.Node.Layer = 3;

            Assert.True(camera.ToScreen(new Vector3(-4, 0, 7), out var free));
            var hit = Assert.NotNull(Physics.Ray(camera.Ray(free)));
            Assert.Same(ground.Node, hit.Node);
            Assert.True(Vector3.Distance(new(-4, 0, 7), hit.Point) < .01f);

            Assert.True(camera.ToScreen(tower.Node.WorldPosition, out var covered));
            Assert.Same(tower.Node, Physics.Ray(camera.Ray(covered))?.Node);
            Assert.Same(ground.Node, Physics.Ray(camera.Ray(covered), ~(1 << 3))?.Node);
            tower.Node.Active = false;
            Assert.Same(ground.Node, Physics.Ray(camera.Ray(covered))?.Node);

            foreach (var component in (Component[])[camera, ground, tower])
                component.Node.Destroy();
            Assert.Null(Physics.Ray(new Ray(Vector3.UnitY, -Vector3.UnitY)));
        }
    }

    /// <summary>However long the game's attack lasts, the clip's blow lands when the game's does.</summary>
    [Fact]
    public void The_blow_of_an_attack_lands_at_the_given_moment()
    {
        var figure = Place<Figure>(default);
        figure.Model = "Squire";
        var moments = new List<string>();
        figure.Reached.Add(moments.Add);
        var hit = World.Figures["Squire"].Attack.Hit;
        figure.Strike(hitAfter: .5f, seconds: .7f);
        engine.Step(.25);
        Assert.Equal(hit / 2, figure.Time, .01f);
        Assert.Empty(moments);
        engine.Step(.25);
        Assert.Equal(hit, figure.Time, .01f);
        engine.Step(.1);
        Assert.Equal((1 + hit) / 2, figure.Time, .01f);
        engine.Step(.11);
        Assert.Equal("idle", figure.Motion);
        Assert.Equal(["hit"], moments);
    }

    /// <summary>Fire, beams and meshes meet where the game says, however the emitter is turned.</summary>
    [Fact]
    public void What_is_emitted_arrives_when_its_life_ends()
    {
        var particles = Place<Particles>(new(1, 0, 0));
        (particles.Effect, particles.IsManual, particles.Force, particles.IsForceLocal) = ("dust", true, new(0, -4, 0), true);
        Assert.True(particles.IsStopped);
        Vector3 start = new(0, 1, 0), end = new(6, 0, 3);
        particles.Emit(start, (end - start) / 1.5f - particles.Force * 1.5f / 2, 1.5f);
        for (var i = 0; i < 149; i++)
            engine.Step(.01);
        Assert.True(Vector3.Distance(end, Assert.Single(particles.Now()).Place) < .1f);
        Assert.False(particles.IsStopped);
        engine.Step(.02);
        Assert.Empty(particles.Now());
        Assert.True(particles.IsStopped);
    }

    private static T Place<T>(Vector3 place) where T : Component, new()
    {
        var node = new Node(typeof(T).Name) { LocalPosition = place };
        var component = node.Add<T>();
        node.SetParent(null);
        return component;
    }
}
