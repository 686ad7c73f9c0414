import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const myReadings = lazyPage(async () => (await import('./my_readings/my_readings_screen')).MyReadingsScreen);
const addReading = lazyPage(async () => (await import('./readings/add_reading_screen')).AddReadingScreen);
const breathCount = lazyPage(
  async () => (await import('./phone_sensors/breath_count_screen')).BreathCountScreen,
);
const cameraPulse = lazyPage(
  async () => (await import('./phone_sensors/camera_pulse_screen')).CameraPulseScreen,
);
const motionTest = lazyPage(
  async () => (await import('./phone_sensors/motion_test_screen')).MotionTestScreen,
);
const sleepJournal = lazyPage(
  async () => (await import('./phone_sensors/sleep_journal_screen')).SleepJournalScreen,
);
const woundMeasure = lazyPage(
  async () => (await import('./phone_sensors/wound_measure_screen')).WoundMeasureScreen,
);
const history = lazyPage(
  async () => (await import('./readings/measurement_history_screen')).MeasurementHistoryScreen,
);
const myDevices = lazyPage(async () => (await import('./devices/my_devices_screen')).MyDevicesScreen);

const smartHealth = lazyPage(
  async () => (await import('./smart_health/smart_health_home_screen')).SmartHealthHomeScreen,
);
const thermometer = lazyPage(
  async () => (await import('./smart_health/thermometer_screen')).ThermometerScreen,
);
const healthImport = lazyPage(
  async () => (await import('./smart_health/health_import_screen')).HealthImportScreen,
);
const analysis = lazyPage(
  async () => (await import('./smart_health/smart_ai_analysis_screen')).SmartAiAnalysisScreen,
);
const report = lazyPage(
  async () => (await import('./smart_health/smart_health_report_screen')).SmartHealthReportScreen,
);
const phoneCapabilities = lazyPage(
  async () => (await import('./smart_health/phone_capabilities_screen')).PhoneCapabilitiesScreen,
);

export const measurementsRoutes: Route[] = [
  route('/smart-health', () => smartHealth({})),
  route('/measurements/temperature', () => thermometer({}), '/smart-health'),
  route('/measurements/import', () => healthImport({}), '/smart-health'),
  route('/measurements/analysis', () => analysis({}), '/smart-health'),
  route('/measurements/report', () => report({}), '/smart-health'),
  route('/measurements/phone', () => phoneCapabilities({}), '/smart-health'),
  route('/measurements', () => myReadings({})),
  route('/measurements/add', ({ query }) => addReading({ type: query.get('type') }), '/measurements'),
  route('/measurements/breathing', () => breathCount({}), '/measurements'),
  route('/measurements/pulse', () => cameraPulse({}), '/measurements'),
  route('/measurements/movement', () => motionTest({}), '/measurements'),
  route('/measurements/sleep', () => sleepJournal({}), '/measurements'),
  route('/measurements/wound', () => woundMeasure({}), '/measurements'),
  route('/measurements/history/:type', ({ params }) => history({ type: params.type }), '/measurements'),
  route('/measurements/devices', () => myDevices({}), '/measurements'),
];
