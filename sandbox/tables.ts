import { createAccountTables } from './account/tables';
import { createAppointmentTables } from './appointments/tables';
import { createAssistantTables } from './assistant/tables';
import { createCareTeamTables } from './care_team/tables';
import { createConnectTables } from './connect/tables';
import { createProviderTables } from './dossier/provider_tables';
import { createApplicationTables } from './dossier/tables';
import { createEmergencyTables } from './emergency/tables';
import { createAuthenticationTables } from './engine/auth/tables';
import { join } from './engine/join';
import { createEngineTables } from './engine/tables';
import { createFamilyTables } from './family/tables';
import { createHomeTables } from './home/tables';
import { createLaboratoryTables } from './laboratory/tables';
import { createMeasurementTables } from './measurements/tables';
import { createPaymentTables } from './payments/tables';
import { createPharmacyTables } from './pharmacy/tables';
import { createPhotoTables } from './photos/tables';
import { createPrivacyTables } from './privacy/tables';
import { createProfileTables } from './profile/tables';
import { createRecordTables } from './record/tables';
import { createTeleconsultationTables } from './teleconsultation/tables';
import { createTransportTables } from './transport/tables';
import { createWorkspaceTables } from './workspace/tables';

/** Everything that the backend remembers. */
export const createTables = () =>
  join([
    createAuthenticationTables(),
    createEngineTables(),
    createAccountTables(),
    createProfileTables(),
    createFamilyTables(),
    createRecordTables(),
    createPhotoTables(),
    createHomeTables(),
    createProviderTables(),
    createApplicationTables(),
    createCareTeamTables(),
    createAppointmentTables(),
    createAssistantTables(),
    createMeasurementTables(),
    createLaboratoryTables(),
    createPaymentTables(),
    createPrivacyTables(),
    createConnectTables(),
    createEmergencyTables(),
    createTransportTables(),
    createTeleconsultationTables(),
    createPharmacyTables(),
    createWorkspaceTables(),
  ]);

export type Tables = ReturnType<typeof createTables>;
