import { createProviderTables } from './account/provider_tables';
import { createAccountTables } from './account/tables';
import { createActivityReportTables } from './activity_reports/tables';
import { createAppointmentTables } from './appointments/tables';
import { createAssistantTables } from './assistant/tables';
import { createCallTables } from './calls/tables';
import { createCareTeamTables } from './care_team/tables';
import { createConnectTables } from './connect/tables';
import { createCoverageTables } from './coverage/tables';
import { createApplicationTables } from './dossier/tables';
import { createEmergencyTables } from './emergency/tables';
import { createAuthenticationTables } from './engine/auth/tables';
import { join } from './engine/join';
import { createEngineTables } from './engine/tables';
import { createStaffTables } from './facility/staff/tables';
import { createFacilityTables } from './facility/tables';
import { createFamilyTables } from './family/tables';
import { createHomeTables } from './home/tables';
import { createLaboratoryTables } from './laboratory/tables';
import { createMaternityTables } from './maternity/tables';
import { createMeasurementTables } from './measurements/tables';
import { createOncologyTables } from './oncology/tables';
import { createPaymentTables } from './payments/tables';
import { createPermissionTables } from './permissions/tables';
import { createPharmacyTables } from './pharmacy/tables';
import { createPhotoTables } from './photos/tables';
import { createPrivacyTables } from './privacy/tables';
import { createProfileTables } from './profile/tables';
import { createPushTables } from './push/tables';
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
    createPermissionTables(),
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
    createCoverageTables(),
    createPrivacyTables(),
    createPushTables(),
    createCallTables(),
    createConnectTables(),
    createEmergencyTables(),
    createTransportTables(),
    createTeleconsultationTables(),
    createPharmacyTables(),
    createWorkspaceTables(),
    createFacilityTables(),
    createStaffTables(),
    createOncologyTables(),
    createMaternityTables(),
    createActivityReportTables(),
  ]);

export type Tables = ReturnType<typeof createTables>;

/** A row of one of them, for whoever needs no more of its folder. */
export type Row<Name extends keyof Tables> = ReturnType<Tables[Name]['mustGet']>;
