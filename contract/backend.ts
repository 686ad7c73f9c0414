import type { AccountSecurityProcedures } from './access/account_security';
import type { IdentityProcedures, IdentityRequests, IdentityTables } from './access/identity';
import type { AccountProcedures } from './account';
import type { ActivityReportProcedures, ActivityReportRequests } from './activity_reports';
import type { AppointmentProcedures, AppointmentTables } from './appointments';
import type { AssistantProcedures, AssistantTables } from './assistant';
import type { CallProcedures, CallRequests, CallTables } from './calls';
import type { CareTeamProcedures, CareTeamTables } from './care_team';
import type { ConferenceProcedures } from './connect/conferences';
import type { ConversationProcedures } from './connect/conversations';
import type { MessageProcedures, MessageRequests, MessageTables } from './connect/messages';
import type { NotificationProcedures, NotificationTables } from './connect/notifications';
import type { PushProcedures, PushRequests } from './connect/push';
import type { AgreementProcedures } from './coverage/agreements';
import type { CoverageCheckProcedures } from './coverage/checks';
import type { CoverageConsoleProcedures } from './coverage/console';
import type { EmployerProcedures } from './coverage/employers';
import type { ProviderInvoiceProcedures } from './coverage/invoices';
import type { MembershipProcedures, MembershipTables } from './coverage/memberships';
import type { MyCoverageProcedures } from './coverage/my_coverage';
import type { InsurancePlanProcedures, InsurancePlanTables } from './coverage/plans';
import type { CoverageReportProcedures } from './coverage/report';
import type { AffiliationProcedures } from './dossier/affiliations';
import type {
  OrganisationApplicationProcedures,
  OrganisationApplicationTables,
} from './dossier/organisation';
import type { ProfessionalApplicationProcedures } from './dossier/professional';
import type { EmergencyProcedures, EmergencyTables } from './emergency';
import type { BedProcedures } from './facility/beds';
import type { FacilityDocumentProcedures } from './facility/documents';
import type { FacilityExportProcedures } from './facility/exports';
import type { FacilityProcedures } from './facility/facilities';
import type { FacilityServiceProcedures } from './facility/services';
import type { StaffProcedures } from './facility/staff';
import type { StaffDeclarationProcedures } from './facility/staff_declarations';
import type { StayProcedures } from './facility/stays';
import type { FamilyProcedures, FamilyTables } from './family';
import type { GeoProcedures, GeoTables } from './geo';
import type { HelpProcedures, HelpTables } from './help';
import type { HomeProcedures } from './home';
import type { LaboratoryProcedures, LaboratoryTables } from './laboratory';
import type { CycleProcedures } from './maternity/cycle';
import type { PregnancyProcedures } from './maternity/pregnancies';
import type { MeasuringDeviceProcedures, MeasuringDeviceTables } from './measurements/devices';
import type { GrowthProcedures } from './measurements/growth';
import type { MonitoringPlanProcedures } from './measurements/plans';
import type { MeasurementProcedures, MeasurementTables } from './measurements/readings';
import type { SensorSessionProcedures, SensorSessionTables } from './measurements/sensor_sessions';
import type { SmartHealthProcedures } from './measurements/smart_health';
import type { OncologyContentProcedures } from './oncology/content';
import type { OncologyNetworkProcedures } from './oncology/network';
import type { OncologyRecordProcedures } from './oncology/record';
import type { OncologySupportProcedures } from './oncology/support';
import type { PaymentProcedures, PaymentRequests, PaymentTables } from './payments';
import type { CounterProcedures, CounterTables } from './pharmacy/counter';
import type { MyMedicineProcedures, MyMedicineTables } from './pharmacy/my_medicines';
import type { MyPrescriptionProcedures } from './pharmacy/my_prescriptions';
import type { PharmacyOrderProcedures } from './pharmacy/orders';
import type { PrescribingProcedures, PrescribingRequests } from './pharmacy/prescribing';
import type { PrescriptionTables } from './pharmacy/prescriptions';
import type { RegistryProcedures } from './pharmacy/registry';
import type { ShopProcedures } from './pharmacy/shop';
import type { PhotoProcedures, PhotoTables } from './photos';
import type { PrivacyProcedures } from './privacy';
import type { ProfileProcedures, ProfileTables } from './profile';
import type { RecordProcedures, RecordTables } from './record/record';
import type { VaccinationProcedures } from './record/vaccinations';
import type { ReferenceProcedures, ReferenceRequests, ReferenceTables } from './reference';
import type { SignUpProcedures } from './sign_up';
import type { ConsultationProcedures, ConsultationRequests } from './teleconsultation/consultation';
import type { ReportProcedures, ReportRequests } from './teleconsultation/reports';
import type { ShareProcedures } from './teleconsultation/shares';
import type { TransportProcedures } from './transport';
import type { AlertProcedures } from './workspace/alerts';
import type { NursingProcedures } from './workspace/nursing';
import type { TaskProcedures } from './workspace/tasks';
import type { WardProcedures } from './workspace/ward';
import type { WorklistProcedures } from './workspace/worklist';

/**
 * Everything that the application and the backend say to each other. A new capability adds its own file here, under
 * the name of its folder, and both sides must then honour it.
 */

/** The remote procedures of the schema "app", by name. */
export interface AppProcedures
  extends AccountProcedures,
    HomeProcedures,
    SignUpProcedures,
    ProfileProcedures,
    FamilyProcedures,
    RecordProcedures,
    VaccinationProcedures,
    PhotoProcedures,
    MeasurementProcedures,
    MeasuringDeviceProcedures,
    GrowthProcedures,
    MonitoringPlanProcedures,
    SensorSessionProcedures,
    SmartHealthProcedures,
    PregnancyProcedures,
    CycleProcedures,
    ConsultationProcedures,
    ReportProcedures,
    ShareProcedures,
    IdentityProcedures,
    AccountSecurityProcedures,
    ProfessionalApplicationProcedures,
    OrganisationApplicationProcedures,
    AffiliationProcedures,
    AppointmentProcedures,
    AssistantProcedures,
    CareTeamProcedures,
    ConversationProcedures,
    ConferenceProcedures,
    MessageProcedures,
    CallProcedures,
    NotificationProcedures,
    PushProcedures,
    PaymentProcedures,
    InsurancePlanProcedures,
    MembershipProcedures,
    MyCoverageProcedures,
    CoverageConsoleProcedures,
    CoverageCheckProcedures,
    CoverageReportProcedures,
    EmployerProcedures,
    AgreementProcedures,
    ProviderInvoiceProcedures,
    MyMedicineProcedures,
    MyPrescriptionProcedures,
    PrescribingProcedures,
    RegistryProcedures,
    CounterProcedures,
    ShopProcedures,
    PharmacyOrderProcedures,
    OncologyContentProcedures,
    OncologyNetworkProcedures,
    OncologyRecordProcedures,
    OncologySupportProcedures,
    LaboratoryProcedures,
    EmergencyProcedures,
    TransportProcedures,
    WorklistProcedures,
    NursingProcedures,
    AlertProcedures,
    TaskProcedures,
    WardProcedures,
    FacilityProcedures,
    FacilityDocumentProcedures,
    FacilityServiceProcedures,
    BedProcedures,
    StayProcedures,
    StaffProcedures,
    StaffDeclarationProcedures,
    FacilityExportProcedures,
    ActivityReportProcedures,
    PrivacyProcedures,
    HelpProcedures,
    GeoProcedures,
    ReferenceProcedures {}

/** The tables that can be read directly, by schema. */
export interface BackendTables {
  public: PublicTables;
  identity: IdentityTables;
}

interface PublicTables
  extends ProfileTables,
    FamilyTables,
    RecordTables,
    PhotoTables,
    OrganisationApplicationTables,
    AppointmentTables,
    CareTeamTables,
    AssistantTables,
    MessageTables,
    CallTables,
    NotificationTables,
    MeasurementTables,
    MeasuringDeviceTables,
    SensorSessionTables,
    LaboratoryTables,
    PaymentTables,
    InsurancePlanTables,
    MembershipTables,
    MyMedicineTables,
    PrescriptionTables,
    CounterTables,
    EmergencyTables,
    HelpTables,
    GeoTables,
    ReferenceTables {}

/** The requests to the operator's HTTP API, by method and path; `{…}` stands for one part of the path. */
export interface ServiceRequests
  extends ActivityReportRequests,
    ConsultationRequests,
    IdentityRequests,
    MessageRequests,
    CallRequests,
    PaymentRequests,
    PrescribingRequests,
    PushRequests,
    ReferenceRequests,
    ReportRequests {}

/**
 * What a procedure takes; `undefined` when it takes nothing. The brackets keep the compiler from working it out for all
 * procedures at each call, which takes it fifteen times as long.
 */
export type ParamsOf<P> = [P] extends [{ params: infer Params extends object }] ? Params : undefined;
export type AnswerOf<P> = P extends { answer: infer Answer } ? Answer : never;
