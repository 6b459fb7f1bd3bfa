/*
 * Checks the object pools: a stack, pools keyed by a value, the shared Pool for engine objects,
 * and a cache ordered by type. Most tests follow an object from New through Delete back to New and
 * compare identity, which shows whether it was reused. BallFactory makes the balls and merely
 * records those it is told to destroy, so a test can count what Recycle gave up.
 */
using Engine.Generated;
using GameCore.PoolExt;

namespace Game.Tests;

public sealed class PoolTests : GameTest
{
    private readonly BallFactory factory = new();

    [Fact]
    public void A_stack_hands_out_the_last_returned_object_first_and_only_once()
    {
        var pool = new ObjectStackPool<Ball>(factory);
        var (a, b) = (pool.New("red")!, pool.New("red")!);
        pool.Delete(a);
        pool.Delete(b);
        // The second return of b and the return of null must have no effect, otherwise b would be
        // handed out twice.
        pool.Delete(b);
        pool.Delete(null);
        Assert.Equal([b, a], [pool.New("blue"), pool.New("blue")]);
        Assert.NotSame(a, pool.New("blue"));
        // This pool runs Init again on a reused object, so b has lost its "red".
        Assert.Equal("blue", b.Colour);

        pool.Delete(a);
        // Without force only the free ball a is destroyed. With force the two still in use, b and
        // the third ball, follow, which makes 3.
        pool.Recycle(force: false);
        Assert.Equal([a], factory.Destroyed);
        pool.Recycle(force: true);
        Assert.Equal(3, factory.Destroyed.Count);
        Assert.Throws<InvalidCastException>(() => ((IObjectPool)pool).Delete("no ball"));
    }

    [Fact]
    public void A_keyed_pool_keeps_the_kinds_apart()
    {
        var pool = new BallPool(factory);
        var (red, blue) = (pool.New("red")!, pool.New("blue")!);
        pool.Delete(red);
        // The free red ball must not serve a request for blue, so a second blue ball is made here.
        Assert.NotSame(red, pool.New("blue"));
        Assert.Same(red, pool.New("red"));

        // An object that was returned twice is handed out only once.
        pool.Delete(red);
        pool.Delete(red);
        Assert.Same(red, pool.New("red"));
        Assert.NotSame(red, pool.New("red"));

        // Objects in use are destroyed only with `force`.
        pool.Recycle(force: false);
        // All four balls are in use at this point, so there is nothing free to destroy.
        Assert.Empty(factory.Destroyed);
        pool.Delete(blue);
        Assert.Same(blue, pool.New("blue"));
        pool.Recycle(force: true);
        // Four balls were made: red, blue, a second blue and a second red.
        Assert.Equal(4, factory.Destroyed.Count);
        Assert.NotSame(red, pool.New("red"));

        // An untyped pool returns an object unchanged.
        var plain = new PlainPool(factory);
        var ball = plain.New("red", "colour");
        plain.Delete(ball);
        ((Ball)ball!).Init(["painted"]);
        // The ball comes back without another Init, so it still has the colour painted on it after
        // its return.
        Assert.Same(ball, plain.New("red", "colour"));
        Assert.Equal("painted", ((Ball)ball).Colour);
    }

    [Fact]
    public void Materials_are_reused_by_shader_and_free_scene_objects_are_hidden()
    {
        ComponentKind.Register(EngineComponents.All);
        EngineObjectPool.Register();
        var (lit, glass) = (new Shader("lit", ""), new Shader("glass", ""));
        var material = Pool.Instance.New<Material>(lit)!;
        Pool.Instance.Delete(material);
        Assert.NotSame(material, Pool.Instance.New<Material>(glass));
        // The key is the shader, whether it is passed by itself or inside another material, so the
        // free lit material fits both requests.
        Assert.Same(material, Pool.Instance.New<Material>(new Material(lit)));

        var plate = Pool.Instance.New<SceneObject>("plate", typeof(CapsuleCollider))!;
        plate.Position = new(1, 2, 3);
        Assert.NotNull(plate.Get<CapsuleCollider>());
        Pool.Instance.Delete(plate);
        Assert.False(plate.ActiveInScene);
        // Clearing the scene must not destroy an object that waits in the pool.
        World.ClearScene();
        Assert.Same(plate, Pool.Instance.New<SceneObject>());
        // The pool shows the object again but does not reset it: whoever takes it must set the
        // position anew.
        Assert.Equal((true, new(1, 2, 3)), (plate.ActiveInScene, plate.Position));

        // A destroyed object is never handed out again.
        Pool.Instance.Delete(plate);
        plate.Destroy();
        Assert.NotSame(plate, Pool.Instance.New<SceneObject>());

        // Registering a second time throws and also logs the one line expected below.
        Assert.Throws<ArgumentException>(EngineObjectPool.Register);
        Assert.Equal(["SceneObject always exist!"], LoggedErrors);
    }

    [Fact]
    public void A_material_is_made_from_exactly_one_material_or_shader()
    {
        var materials = new MaterialFactory();
        Assert.Equal("args[0]: String", Assert.Throws<ArgumentException>(() => materials.Create("x")).Message);
        const string Count = "[MaterialFactory] 必须1个参数(Material or Shader)";
        // The number of arguments is checked before their types: two texts give the message about
        // the count, not the one about String.
        Assert.Equal(Count, Assert.Throws<ArgumentException>(() => materials.Create("x", "y")).Message);
        Assert.Equal(Count, Assert.Throws<ArgumentException>(() => new MaterialPool().New()).Message);
    }

    [Fact]
    public void A_cache_gives_back_what_it_collected_by_type()
    {
        var cache = new ObjectCachePool("balls");
        Assert.Null(cache.Get<Ball>());
        var (a, b) = (new Ball(), new Ball());
        List<Ball> balls = [a, b];
        cache.Collect(balls, collectItem: true, autoClear: true);
        // The list's items are collected in order and come back last first; the third request
        // finds nothing and gives null.
        Assert.Equal([b, a, null], [cache.Get<Ball>(), cache.Get<Ball>(), cache.Get<Ball>()]);
        // The list itself is collected along with its items, and autoClear has emptied it, so its
        // next user gets no old entries.
        Assert.Same(balls, cache.Get<List<Ball>>());
        Assert.Empty(balls);

        cache.Collect(a);
        ObjectCachePool.Default.Collect(b);
        ObjectCachePool.ClearAll();
        // ClearAll reaches both the cache made here and the shared Default, as both must now be
        // empty.
        Assert.Null(cache.Get<Ball>() ?? ObjectCachePool.Default.Get<Ball>());
        ObjectCachePool.Destroy(ref cache!);
        Assert.Null(cache);
    }

    private sealed class Ball : IReusable
    {
        public string? Colour { get; private set; }

        /// <summary>
        /// Needs at least one argument, the colour, which may be null.
        /// </summary>
        public void Init(object?[]? args) => Colour = (string?)args![0];
    }

    private sealed class BallFactory : ObjectFactory<Ball>
    {
        public List<Ball> Destroyed { get; } = [];

        public override Ball Create(params object?[]? args)
        {
            var ball = new Ball();
            ball.Init(args);
            return ball;
        }

        public override void Destroy(Ball? obj) => Destroyed.Add(obj!);
    }

    /// <summary>
    /// Files each returned object under "red", whatever its colour.
    /// </summary>
    private sealed class PlainPool(IObjectFactory factory) : ObjectDictionaryPool(factory)
    {
        protected override object? CalcKey(object obj) => "red";
    }

    /// <summary>
    /// Both keys must agree, or a returned object would not be found again. They do as long as
    /// Colour is what Init set; a ball repainted while in use would be filed under its new colour.
    /// </summary>
    private sealed class BallPool(IObjectFactory<Ball> factory) : ObjectDictionaryPool<Ball, string>(factory)
    {
        protected override string? CalcKey(object?[]? args) => (string?)args![0];

        protected override string? CalcKey(Ball obj) => obj.Colour;
    }
}
