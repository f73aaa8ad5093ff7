/*
 * Holds one pointer to the host's services, which it doesn't own; asking before it is set raises.
 */
#include "platform/appcore/host.h"

#include "platform/rtl/object.h"

namespace {

THostServices* host_services = nullptr;

}  // namespace

THostServices::~THostServices() = default;
void SetHostServices(THostServices* services) { host_services = services; }
THostServices& HostServices() {
  if (!host_services) throw Exception("Nenhum programa responde à plataforma");
  return *host_services;
}
