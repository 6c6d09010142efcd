#include "services/reminders/NotificationsView.h"

#include <algorithm>

#include "engine/base/Culture.h"
#include "foundation/Log.h"
#include "services/SharedTracking.h"
#include "services/reminders/LocalNotificationsManager.h"

namespace {

constexpr double SCHEDULE_INTERVAL = 600;
constexpr double INITIAL_SCHEDULE_DELAY = 10;
constexpr float POLL_SECONDS = SCHEDULE_INTERVAL / 10;
constexpr float SECONDS_TO_WAIT_FOR_TRACKING = 60;

constexpr const char* APP_NAME = "Vellumo";

}  // namespace

std::vector<TalquinNotificationsView::Reminder> TalquinNotificationsView::DefaultReminders() {
  return {
      {.name = "Notification_24",
       .text = {.english = "A fresh set of puzzles is on the table. Fancy a quick game?",
                .german = "Neue Rätsel liegen auf dem Tisch. Lust auf eine schnelle Runde?",
                .french = "De nouveaux casse-tête t'attendent. Une petite partie ?",
                .italian = "Nuovi rompicapi ti aspettano sul tavolo. Una partita veloce?",
                .spanish = "Hay nuevos puzles sobre la mesa. ¿Una partida rápida?",
                .portuguese = "Há novos quebra-cabeças na mesa. Apetece-te uma partida rápida?"}},
      {.name = "Notification_48",
       .text = {.english = "The snake is hungry, and the fruit is ripe. Come and play!",
                .german = "Die Schlange hat Hunger, und das Obst ist reif. Komm und spiel!",
                .french = "Le serpent a faim et les fruits sont mûrs. Viens jouer !",
                .italian = "Il serpente ha fame e la frutta è matura. Vieni a giocare!",
                .spanish = "La serpiente tiene hambre y la fruta está madura. ¡Ven a jugar!",
                .portuguese = "A cobra tem fome e a fruta está madura. Anda jogar!"}},
      {.name = "Notification_72",
       .text = {.english = "Five minutes to spare? Your games are right where you left them.",
                .german = "Fünf Minuten Zeit? Deine Spiele warten genau dort, wo du aufgehört hast.",
                .french = "Cinq minutes devant toi ? Tes parties sont là où tu les as laissées.",
                .italian = "Hai cinque minuti? Le tue partite sono dove le hai lasciate.",
                .spanish = "¿Tienes cinco minutos? Tus partidas siguen donde las dejaste.",
                .portuguese = "Tens cinco minutos? Os teus jogos estão onde os deixaste."}},
      {.name = "Notification_120",
       .text = {.english = "The chess pieces have lined up again. It is your move.",
                .german = "Die Schachfiguren stehen wieder in einer Reihe. Du bist am Zug.",
                .french = "Les pièces d'échecs sont de nouveau alignées. À toi de jouer.",
                .italian = "I pezzi degli scacchi sono di nuovo schierati. Tocca a te.",
                .spanish = "Las piezas de ajedrez vuelven a estar en fila. Te toca mover.",
                .portuguese = "As peças de xadrez estão alinhadas de novo. É a tua vez."}},
      {.name = "Notification_168",
       .text = {.english = "It has been a week. Which game have you not tried yet?",
                .german = "Schon eine Woche her. Welches Spiel kennst du noch nicht?",
                .french = "Déjà une semaine. Quel jeu n'as-tu pas encore essayé ?",
                .italian = "È passata una settimana. Quale gioco non hai ancora provato?",
                .spanish = "Ya ha pasado una semana. ¿Qué juego te falta por probar?",
                .portuguese = "Já passou uma semana. Que jogo ainda não experimentaste?"}},
      {.name = "Notification_336",
       .text = {.english = "We have kept your place warm. How about an easy sudoku to begin with?",
                .german = "Dein Platz ist noch warm. Wie wäre es zum Einstieg mit einem leichten Sudoku?",
                .french = "Ta place t'attend toujours. Et si tu commençais par un sudoku facile ?",
                .italian = "Il tuo posto è ancora caldo. Che ne dici di un sudoku facile per cominciare?",
                .spanish = "Tu sitio te sigue esperando. ¿Empezamos con un sudoku fácil?",
                .portuguese = "O teu lugar continua guardado. E se começasses por um sudoku fácil?"}},
  };
}

std::vector<TalquinNotificationsView::NotificationSchedule> TalquinNotificationsView::notificationSchedules() const {
  constexpr std::string_view PREFIX = "Notification_";
  std::vector<NotificationSchedule> schedules;
  for (const auto& [name, text] : notifications) {
    auto hours = name.starts_with(PREFIX) ? ParseInteger(std::string_view(name).substr(PREFIX.size())) : std::nullopt;
    if (!hours || *hours < 0) {
      Log::Error("Invalid notification name: " + name);
      continue;
    }
    schedules.push_back({"hours_" + std::to_string(*hours), int(*hours) * 3600, text.GetStringaTradotta()});
  }
  return schedules;
}

void TalquinNotificationsView::OnPause(bool paused) {
  if (!paused) InitOnEnterGame();
}

void TalquinNotificationsView::InitOnEnterGame() {
  Log::Info("NotificationsView InitOnEnterGame");
  clickTracking.Stop();
  clickTracking = Start(TrackClick(this));
  scheduler.Stop();
  nextScheduleAt = std::max(nextScheduleAt, Clock::Get().RealTime() + INITIAL_SCHEDULE_DELAY);
  scheduler = Start(Schedule(this));
}

Routine TalquinNotificationsView::Schedule(Ref<TalquinNotificationsView> self) {
  co_await Until([] { return LocalNotificationsManager::instance().permissionGranted(); });
  for (;;) {
    if (Clock::Get().RealTime() >= self->nextScheduleAt) {
      Log::Info("Scheduling notifications");
      self->nextScheduleAt = Clock::Get().RealTime() + SCHEDULE_INTERVAL;
      try {
        self->Rebuild();
      } catch (...) {
        Log::CurrentException();
      }
    }
    co_await Seconds(POLL_SECONDS);
  }
}

// All in one go: who leaves the app in the middle of it would not be reminded.
void TalquinNotificationsView::Rebuild() {
  Log::Info("Get LocalNotificationsManager");
  LocalNotificationsManager& manager = LocalNotificationsManager::instance();
  Log::Info("Cancel All Notifications");
  manager.CancelAllNotifications();
  Log::Info("Clear All Notifications");
  manager.ClearAllNotifications();
  for (const NotificationSchedule& schedule : notificationSchedules()) {
    NotificationDescriptor descriptor{++incrementalId, schedule.key};
    Log::Info("Create Notification " + schedule.key);
    try {
      manager.CreateNotification(descriptor, APP_NAME, schedule.text, schedule.delay);
    } catch (...) {
      Log::CurrentException();
    }
  }
}

Routine TalquinNotificationsView::TrackClick(Ref<TalquinNotificationsView> self) {
  auto descriptor = LocalNotificationsManager::instance().GetNotificationDescriptorOnEnterGame();
  if (!descriptor || !self->trackedIds.insert(descriptor->id).second) co_return;
  Log::Info("Clicked on notification " + descriptor->ToString());
  co_await SharedTracking::WaitForInitializedCo(SECONDS_TO_WAIT_FOR_TRACKING);
  if (SharedTracking::initialized()) SharedTracking::TrackNotificationClick(descriptor->key);
}
