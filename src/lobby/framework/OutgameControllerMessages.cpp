// What the data manager, the widgets and the races ask the lobby to tell the player.
#include "core/ServerTimeUtil.h"
#include "core/SupportTool.h"
#include "lobby/framework/LobbyScreen.h"
#include "lobby/framework/OutgameHelper.h"

namespace Veltharn::Outgame {

void OutgameController::ShowError(const std::string& text) {
  HideMsg();
  ShowMsgDialog(
      UIHelper::GetNotice(), text, [this] { Restart(); }, true);
}
void OutgameController::ShowInternetNotReachable() { ShowError(UIHelper::GetLocalText(3220)); }
void OutgameController::ShowNetworkError() { ShowError(UIHelper::GetLocalText(3219)); }
void OutgameController::ShowHttpError() { ShowError("HTTP Error"); }
void OutgameController::ShowLoginError() { ShowError(UIHelper::GetLocalText(3224)); }

// These two stay: there is no way on.
void OutgameController::ShowVersionError() {
  HideMsg();
  ShowMsgDialog(UIHelper::GetNotice(), UIHelper::GetLocalText(3225), &SupportTool::OpenMarketPage, false);
}
void OutgameController::ShowServerMaintenance(int, int serverCheckEndTime) {
  HideMsg();
  const engine::DateTime end = ServerTimeUtil::instance().GetServerDateTime(serverCheckEndTime);
  const std::string until = engine::Format("{0}:{1}", end.hour, end.minute);
  ShowMsgDialog(
      UIHelper::GetNotice(), UIHelper::GetLocalText(3226, until), [] { engine::App::Get().Quit(); }, false);
}

void OutgameController::ShowWarningMessage(int messageLocalId) {
  OutgameHelper::ShowWarningMessage(messageLocalId);
}

}  // namespace Veltharn::Outgame
