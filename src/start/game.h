/*
 * Gathers the client's services in one component of the main scene. Each field is a reference that
 * is looked up in the scene under the field's own name. The component has no methods: the work is
 * done in the services themselves and in Engine, and this class holds only the references and
 * their order.
 */
#pragma once
#include "assets/asset_bundle_service.h"
#include "assets/sprite_sheet_service.h"
#include "net/http_requester.h"
#include "records/master_service.h"
#include "services/error_service.h"
#include "services/external_caller.h"
#include "services/guest_service.h"
#include "services/language_service.h"
#include "services/orvane_handler.h"
#include "services/purchase_service.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "services/vexo_control_service.h"
#include "stage/camera_service.h"
#include "stage/modal_service.h"
#include "stage/tap_effect_service.h"
#include "stage/view_service.h"
#include "start/engine.h"

namespace Korvath {

// The main scene: the services, which live until a restart makes them anew. One that needs another in its
// OnInitialize stands below it.
class Game : public Component {
 public:
  // C++ initialises members in the order of their declaration, so the sequence of these lines is
  // also the sequence of the lookups. Moving a line therefore changes more than the layout. The
  // string must match the key in the scene, so a field that is renamed together with its string
  // needs the same change there.
  Ref<Engine> engine = scene["engine"];
  Ref<ErrorService> errorService = scene["errorService"];
  Ref<ConnectionService> connectionService = scene["connectionService"];
  Ref<HttpRequester> httpRequester = scene["httpRequester"];
  Ref<AssetBundleService> assetBundleService = scene["assetBundleService"];
  Ref<LanguageService> languageService = scene["languageService"];
  Ref<MasterService> masterService = scene["masterService"];
  Ref<UserService> userService = scene["userService"];
  Ref<RpcService> rpcService = scene["rpcService"];
  Ref<SaveDataService> saveDataService = scene["saveDataService"];
  Ref<PurchaseService> purchaseService = scene["purchaseService"];
  Ref<SoundService> soundService = scene["soundService"];
  Ref<GuestService> guestService = scene["guestService"];
  Ref<ExternalCaller> externalCaller = scene["externalCaller"];
  Ref<VexoControlService> vexoControlService = scene["vexoControlService"];
  Ref<KorvathOrvaneHandler> orvaneHandler = scene["orvaneHandler"];
  Ref<SpriteSheetService> spriteSheetService = scene["spriteSheetService"];
  Ref<CameraService> cameraService = scene["cameraService"];
  Ref<ModalService> modalService = scene["modalService"];
  Ref<TutorialService> tutorialService = scene["tutorialService"];
  Ref<ViewService> viewService = scene["viewService"];
  Ref<TapEffectService> tapEffectService = scene["tapEffectService"];
};

}  // namespace Korvath
