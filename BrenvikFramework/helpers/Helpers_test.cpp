/*
 * Checks the helpers largely by their edge cases, such as ties, empty lists, overflow and broken
 * input. Plain functions are compared with worked results, random ones with rules that must hold
 * whatever is drawn. The tests that add objects to the shared World clear it at their end, and the
 * one for saving works in a temporary folder that it removes. The small components further down
 * give NamedMembers something to reach by text and serve as owners of annotations in the last
 * test.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "BrenvikFramework/helpers/Annotations.h"
#include "BrenvikFramework/helpers/AxisShorthands.h"
#include "BrenvikFramework/helpers/ColorHelpers.h"
#include "BrenvikFramework/helpers/ListHelpers.h"
#include "BrenvikFramework/helpers/NamedMembers.h"
#include "BrenvikFramework/helpers/NumberHelpers.h"
#include "BrenvikFramework/helpers/PlatformHelpers.h"
#include "BrenvikFramework/helpers/SaveManager.h"
#include "BrenvikFramework/helpers/SceneHelpers.h"
#include "BrenvikFramework/helpers/SerializableVectors.h"
#include "BrenvikFramework/helpers/VectorHelpers.h"
#include "engine/physics/Body2D.h"

using namespace BrenvikFramework;
using testing::ElementsAre;

// A half goes up, also below zero: 2.5 becomes 3 and -2.5 becomes -2. A grid of 0 leaves the
// coordinate alone, and with a grid of -2 the 4 stays where it is.
TEST(Helpers, CoordinatesSnapToTheGrid) {
  struct {
    float coordinate, grid;
    TipoSnap type;
    float expected;
  } cases[] = {{2.5f, 1, TipoSnap::Snap, 3},   {-2.5f, 1, TipoSnap::Snap, -2}, {-2.5f, 1, TipoSnap::Floor, -3},
               {-2.5f, 1, TipoSnap::Ceil, -2}, {4, -2, TipoSnap::Floor, 4},    {7, 0, TipoSnap::Snap, 7}};
  for (const auto& c : cases) EXPECT_EQ(Snap(c.coordinate, c.grid, c.type), c.expected) << c.coordinate;
}

// The last argument reverses the direction of turning, so the two results add up to 360. For equal
// directions that means 0 one way and a full 360 the other way.
TEST(Helpers, AnglesRunBothWaysRound) {
  EXPECT_NEAR(Angle360({1, 0}, {0, 1}, {0, 0, 1}, true), 90, 1e-3f);
  EXPECT_NEAR(Angle360({1, 0}, {0, 1}, {0, 0, 1}), 270, 1e-3f);
  EXPECT_EQ(Angle360({1, 0}, {1, 0}, {0, 0, 1}, true), 0);
  EXPECT_EQ(Angle360({1, 0}, {1, 0}, {0, 0, 1}), 360);
}

TEST(Helpers, VectorsChangeDimensionAndSingleCoordinates) {
  // The axis named is the one left out: with Y, {2, 3} lands in x and z.
  EXPECT_EQ(ToVector3({2, 3}, Asse::Y), Vec3(2, 0, 3));
  EXPECT_EQ(ToVector2({1, 2, 3}, Asse::Y), (Vec2{1, 3}));
  EXPECT_EQ(Modifica(Vec2{1, 2}, Asse::Z, 9), (Vec2{1, 2}));
  EXPECT_EQ(Limita(Vec3{5, 5, 5}, Asse::Y, 0, 1), Vec3(5, 1, 5));
  EXPECT_EQ(PrendiPosizioneConCoordinataMaggiore({1, 5}, {1, 6}, Asse::X), Vec3(1, 6));
  EXPECT_EQ(Inverso(Direzione::Back), Direzione::Front);
  EXPECT_EQ(InvertiY(Vec3{1, 2, 3}), Vec3(1, -2, 3));
  EXPECT_EQ(ClampaX(Vec2{4, 4}), (Vec2{1, 4}));
  // Asse(5) is no axis; as with a tie, the second position is returned.
  EXPECT_EQ(PrendiPosizioneConCoordinataMinore({0, 0, 1}, {0, 0, 2}, Asse(5)), Vec3(0, 0, 2));
}

TEST(Helpers, CountersWrapOrStop) {
  int wrapping = 5, stopping = 5, down = 0;
  // The second argument is a count, so the values are 0 to 5: 5 goes on to 0 or, with Clamp,
  // stays, and 0 goes back to 5.
  EXPECT_EQ(Incrementa(wrapping, 6), 0);
  EXPECT_EQ(Incrementa(stopping, 6, TipoIncremento::Clamp), 5);
  EXPECT_EQ(Decrementa(down, 6), 5);
  std::vector<int> list{1, 2, 3};
  // With true the list moves right and the 3 comes round to the front. The second call moves it
  // left, drops the 3 and fills the end with 0.
  Shift(list, true);
  EXPECT_THAT(list, ElementsAre(3, 1, 2));
  Shift(list, false, true);
  EXPECT_THAT(list, ElementsAre(1, 2, 0));
}

TEST(Helpers, ChanceKeepsItsRules) {
  Random::Get().Seed(1);
  int counts[2] = {};
  std::vector shares{30.f, 10.f}, none{0.f, 0.f};
  for (int i = 0; i < 1000; ++i) {
    EXPECT_NE(RandomEscludiNumero(0, 4, 2), 2);
    // Weights are relative: 30 and 10 become 0.75 and 0.25, so about 250 of 1000 draws give 1. The
    // call writes the normalised weights back, as the check on `shares` shows.
    ++counts[ValoreCasuale(std::vector{0, 1}, shares)];
  }
  EXPECT_NEAR(counts[1], 250, 60);
  EXPECT_THAT(shares, ElementsAre(0.75f, 0.25f));
  // Weights that add up to 0 can't be normalised: the first value is taken and the weights stay.
  EXPECT_EQ(ValoreCasuale(std::vector{4, 5}, none), 4);
  EXPECT_THAT(none, ElementsAre(0, 0));

  // The corners may come in any order; this box spans -1 to 2, 0 to 5 and 1 to 4.
  Box box({2, 5, 1}, {-1, 0, 4});
  EXPECT_EQ(box.Clampa({10, -10, 2.5f}), Vec3(2, 0, 2.5f));
  EXPECT_TRUE(box.IsPositionInside({2, 0, 1}));
  EXPECT_EQ(box.GetCentro(), Vec3(0.5f, 2.5f, 2.5f));
  EXPECT_EQ(Box(0, 4, 0, 2).GetCentro(), Vec3(2, 1));
  auto places = RandomInsideBox(20, 1, box);
  EXPECT_GT(places.size(), 5u);
  for (std::size_t i = 1; i < places.size(); ++i) EXPECT_GE((places[i] - places[i - 1]).Length(), 1);
  // The box's diagonal is about 6.6, so with a distance of 10 no second place fits.
  EXPECT_EQ(GeneraPosizioniCasuali(50, 10, TipoPosizioneRandom::InsideBox, {}, box).size(), 1u);
  EXPECT_EQ(GeneraPosizioniCasuali(50, 10, TipoPosizioneRandom::OnSphere, {}, box).size(), 0u);
  EXPECT_EQ(RandomInsideBox({0, 1}, 1, Box(1, 1, 1, 1)), Vec3()) << "the only place is not farther away";
  // A search that fails gives the zero vector, as the line above shows, so a length of at least
  // 0.1 means that a place was found.
  for (int i = 0; i < 20; ++i) EXPECT_GE(RandomInsideBox({0, 1}, 0.8f, Box(0, 1, 0, 1)).XY().Length(), 0.1f);

  // The upper bound 6 is not drawn. Three draws give 3, 4 and 5 once each, and no number follows
  // itself, even from one round to the next.
  RandomizerNonRipete numbers(3, 6);
  int last = 0;
  for (int round = 0; round < 20; ++round) {
    std::vector<int> drawn;
    for (int i = 0; i < 3; ++i) {
      drawn.push_back(numbers.Estrai());
      EXPECT_NE(drawn.back(), last);
      last = drawn.back();
    }
    EXPECT_THAT(drawn, testing::UnorderedElementsAre(3, 4, 5));
  }
  // With a single number to draw, repeating it can't be avoided: 7 + 7 = 14.
  RandomizerNonRipete single(7, 8);
  EXPECT_EQ(single.Estrai() + single.Estrai(), 14);
}

TEST(Helpers, PlacesOnASphereKeepTheirDistance) {
  auto places = RandomOnSphere(5, 0.5f, {{1, 2, 3}, 2});
  ASSERT_EQ(places.size(), 5u);
  for (Vec3 place : places) EXPECT_NEAR((place - Vec3(1, 2, 3)).Length(), 2, 1e-4f);
  for (Vec3 place : RandomInsideSphere(5, 0.5f, {{1, 2, 3}, 2})) EXPECT_TRUE(IsInside(place, Sfera{{1, 2, 3}, 2}));
}

TEST(Helpers, SceneObjectsAreFoundAndStopped) {
  World& world = World::Get();
  world.LoadScene("helpers", [](SceneObject& root) {
    for (int i = 0; i < 3; ++i) root.AddChild("stone").Add<Body2D>().Object().SetPosition({float(i), 0});
  });
  auto bodies = FindObjectsOfTypeAll<Body2D>();
  ASSERT_EQ(bodies.size(), 3u);
  EXPECT_EQ(TrovaPiuVicino({1.2f, 5}, bodies), &bodies[1]->Object());
  EXPECT_EQ(GetComponentInArray<Body2D>(world.Roots("helpers")), bodies);

  bodies[0]->velocity = {1, 2};
  bodies[0]->angularVelocity = 3;
  Blocca(*bodies[0], {.rimuoviVelocitaAngolare = false});
  EXPECT_EQ(bodies[0]->velocity, Vec2());
  EXPECT_EQ(bodies[0]->angularVelocity, 3);
  world.Clear();
}

TEST(Helpers, SortsAlsoByComparisonsThatKnowNoTie) {
  std::vector<int> list(100);
  for (int i = 0; i < 100; ++i) list[i] = i % 3;
  Mischia(list);
  // For equal values this answers -1 both ways round. That breaks the strict weak ordering which
  // std::sort demands, yet Ordina has to cope with it.
  Ordina(list, [](int a, int b) { return a > b ? 1 : -1; });
  EXPECT_TRUE(std::ranges::is_sorted(list));
  // The values 0, 1, 2 make 33 full rounds of sum 3, and a last 0 is left over.
  EXPECT_EQ(Somma(list), 99);
  EXPECT_EQ(RandomElemento(std::vector<int>{}), 0);
  int one = 1;
  EXPECT_TRUE(Contains(std::vector<int*>{nullptr, &one}, &one));
  EXPECT_FALSE(Contains(std::vector<int*>{nullptr, &one}, nullptr)) << "nothing is in no list";
}

TEST(Helpers, StoredValuesSurviveTheirLimits) {
  constexpr int LOWEST = std::numeric_limits<int>::min();
  EXPECT_EQ((SerializableVector2Int(7, -7) / 2).ToString(), "[3, -3]");
  // The true quotient does not fit an int, and in C++ both this and the division by 0 below are
  // undefined, so the vector must handle them before dividing.
  EXPECT_EQ((SerializableVector2Int(LOWEST, 1) / -1).x, LOWEST);
  EXPECT_EQ((SerializableVector2Int(7, 1) / 0).x, 0);
  EXPECT_EQ(ToJson(SerializableVector3Int(1, 2, 3)), R"({"x":1,"y":2,"z":3})");
  EXPECT_EQ(ToColor32({0.5f, -0.1f, 1.2f, 1}), (Color32{128, 0, 255, 255}));
  EXPECT_EQ(JsonDateTime::From({}).value, 116444736000000000);
  EXPECT_EQ(JsonDateTime{116444736000000000}.ToTime(), std::chrono::sys_seconds{});
  EXPECT_EQ(JsonDateTime::From(JsonDateTime{1234567}.ToTime()).value, 1234567) << "parts of a second, too";
}

TEST(Helpers, TextsGoOutAndComeBack) {
  EXPECT_EQ(Replace("a,,b", ",", "-"), "a-b");
  EXPECT_EQ(ToBase64("é"), "w6k=");
  EXPECT_EQ(ToBase64("\xff\xfe", true), "__4=");
  // The lengths 0 to 4 cover texts with no, one and two padding signs. FromBase64 is not told
  // which of the two alphabets was used.
  for (std::string text : {"", "a", "ab", "abc", "\xff\xfe\xfd\xfc"}) EXPECT_EQ(FromBase64(ToBase64(text, true)), text);
  for (const char* broken : {"abc", "a===", "ab c", "====", "a=bc"}) EXPECT_ANY_THROW(FromBase64(broken)) << broken;
  for (const char* date : {"05/03/2024 14:07:09", "05/03/2024"}) {
    EXPECT_EQ(ToStringa(ToDateTime(date), std::string_view(date).size() > 10), date);
  }
  // A day that the month lacks, missing zeros, hour 25 and plain words must throw rather than be
  // corrected.
  for (const char* broken : {"31/02/2024", "5/3/2024", "05/03/2024 25:00:00", "soon"}) {
    EXPECT_ANY_THROW(ToDateTime(broken)) << broken;
  }
}

TEST(Helpers, ValuesAreKeptInFiles) {
  auto folder = std::filesystem::path(testing::TempDir()) / "save_manager_test";
  EXPECT_THROW(SaveManager(), std::runtime_error) << "no app runs";
  SaveManager saves(folder);
  EXPECT_EQ(saves.Salva("level", 3, {.valoreCriptato = false}), R"({"chiave":"level","valore":3})");
  EXPECT_EQ(saves.Carica<int>("level", {.valoreCriptato = false}), 3);
  // Called without options, Esiste does not see a value that was saved unencrypted.
  EXPECT_FALSE(saves.Esiste("level"));
  saves.Salva("../name", std::string("Ada"));
  EXPECT_EQ(saves.Carica<std::string>("../name"), "Ada");
  EXPECT_FALSE(std::filesystem::exists(folder / "name.dat"));
  EXPECT_EQ(saves.Carica<int>("none"), 0);
  // A folder that already has the name of the temporary file makes the writing fail.
  std::filesystem::create_directory(folder / "saveData" / "level.dat.new");
  EXPECT_ANY_THROW(saves.Salva("level", 4, {.valoreCriptato = false}));
  EXPECT_EQ(saves.Carica<int>("level", {.valoreCriptato = false}), 3) << "what could not be written replaces nothing";
  std::filesystem::remove(folder / "saveData" / "level.dat.new");
  // What exists but can't be read throws, while a missing value such as `none` gives 0.
  std::filesystem::create_directory(folder / "saveData" / "locked.dat");
  EXPECT_ANY_THROW(saves.Carica<int>("locked"));
  EXPECT_TRUE(saves.Cancella("level", false));
  saves.CancellaTutto();
  EXPECT_FALSE(saves.Esiste("../name"));
  std::filesystem::remove_all(folder);
}

namespace {

enum class Stato { Fermo, Attivo };

struct Board : Component {
  float speed = 1.5f;
};
struct Player : Component {
  int vite = 3;
  bool inPausa = false;
  Stato stato = Stato::Attivo;
  Ref<Board> board;
  int restarts = 0;
  std::int64_t oro = 5'000'000'000;
  Box area{0, 7, 0, 7};
  // The address of a static member is a plain int*, not a pointer to member, so the test registers
  // it through a function.
  static inline int record = 99;
  bool IsPlaying() const { return !inPausa; }
  void Restart() { ++restarts; }
};
struct Guest : Player {};

}  // namespace

TEST(Helpers, TextsNameMembersAndConditions) {
  NamedMembers::Add("vite", &Player::vite);
  NamedMembers::Add("oro", &Player::oro);
  NamedMembers::Add("inPausa", &Player::inPausa);
  NamedMembers::Add("stato", &Player::stato);
  NamedMembers::Add("board", &Player::board);
  NamedMembers::Add("IsPlaying", &Player::IsPlaying);
  NamedMembers::Add("Restart", &Player::Restart);
  NamedMembers::Add("speed", &Board::speed);
  auto& player = World::Get().AddObject("player").Add<Player>();
  player.board = World::Get().AddObject("board").Add<Board>();

  NamedMembers::Add("area", &Player::area);
  NamedMembers::Add("xMassima", &Box::xMassima);
  NamedMembers::Add<Player>("record", [](Player&) { return Player::record; });

  // Without an object, the name before the dot selects a component in the World by its class.
  SendMessage("Player.Restart");
  EXPECT_EQ(player.restarts, 1);
  EXPECT_EQ(std::get<float>(SendMessage("board.speed", &player)), 1.5f);
  EXPECT_EQ(SendMessage<std::string>("board.speed", &player), "1.5");
  EXPECT_EQ(SendMessage<int>("board.speed", &player), 2);
  EXPECT_EQ(SendMessage<Stato>("stato", &player), Stato::Attivo);
  EXPECT_EQ(SendMessage<float>("area.xMassima", &player), 7);
  EXPECT_EQ(SendMessage<int>("stato", &player), 1);
  EXPECT_EQ(SendMessage<std::int64_t>("oro", &player), player.oro);
  EXPECT_EQ(SendMessage<int>("oro", &player), 0) << "too large";
  EXPECT_EQ(SendMessage<int>("area", &player), 0);
  EXPECT_EQ(PrendiValore<float>("xMassima", player.area), 7);
  // Nothing is registered for Guest itself; it uses the members of Player. `Player.vite` still
  // finds the Player and not the Guest.
  World::Get().AddObject("guest").Add<Guest>().vite = 8;
  EXPECT_EQ(SendMessage<int>("Guest.vite"), 8);
  EXPECT_EQ(SendMessage<int>("Player.vite"), 3);

  // Operators have no precedence and go from left to right: `vite | inPausa & inPausa` is (true |
  // false) & false, hence false. An unknown name makes a comparison false, even with itself, stray
  // operators are skipped, and `!!` counts as a single `!`.
  struct {
    const char* condition;
    bool holds;
  } cases[] = {{"vite > 0 && !inPausa", true},
               {"vite >= 3", true},
               {"oro > vite", true},
               {"oro == 5000000000", true},
               {"vite < 3", false},
               {"stato == Attivo", true},
               {"stato == \"Fermo\"", false},
               {"!!inPausa", true},
               {"IsPlaying() & vite == 4", false},
               {"board.speed <= 1.5f", true},
               {"vite != Board.speed", false},
               {"& vite |", true},
               {"stato", true},
               {"board", false},
               {"nothing == nothing", false},
               {"vite > -1", true},
               {"vite >= 3.5", false},
               {"vite < 3.5", true},
               {"vite == 3.9", false},
               {"vite == 3xyz", false},
               {"board.speed == 1.5", true},
               {"area.xMassima > vite", false},
               {"record == 99", true},
               {"vite | inPausa & inPausa", false},
               {"inPausa & vite | vite", true},
               {"nothing", false},
               {"", false}};
  for (const auto& c : cases) EXPECT_EQ(ControllaCondizione(c.condition, player), c.holds) << c.condition;
  World::Get().Clear();
}

TEST(Helpers, FieldsKeepTheirNotes) {
  using namespace Inspector;
  Annotate<Player>("vite", Minimo{0}, EnableIf{"!inPausa"});
  const auto* note = Find<Player, EnableIf>("vite");
  ASSERT_TRUE(note);
  EXPECT_EQ(note->condizione, "!inPausa");
  // The extra parentheses keep the macro from splitting the expression at the commas between the
  // template arguments.
  EXPECT_FALSE((Find<Player, Massimo>("vite") || Find<Board, Minimo>("vite")));

  AnnotateFramework();
  const auto* corner = Find<Box, EnableIf>("verticeTransformUno");
  ASSERT_TRUE(corner);
  // A box built from numbers does not use the corners given by transforms, so their condition
  // fails until tipoBox is switched.
  Box box(0, 1, 0, 1);
  EXPECT_FALSE(ControllaCondizione(corner->condizione, box));
  box.tipoBox = Box::TipoBox::Transform;
  EXPECT_TRUE(ControllaCondizione(corner->condizione, box));
}
