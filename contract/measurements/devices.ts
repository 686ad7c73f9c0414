/** What the backend keeps of a device's name; in characters. */
export const longestDeviceLabel = 80;

export interface MeasuringDeviceProcedures {
  /** Answers the identifier of the new device. */
  register_patient_device: {
    params: {
      p_patient: string;
      p_model: string;
      /** As the phone names it; the backend keeps no more than its hash. */
      p_hardware_id: string;
      p_label: string;
    };
    answer: string;
  };
  /** Removes a measuring device; its readings stay. */
  revoke_patient_device: { params: { p_device: string }; answer: null };
}

export interface MeasuringDeviceTables {
  device_models: DeviceModelRow;
  patient_devices: PatientDeviceRow;
}

/** A model that the medical team has checked. */
export interface DeviceModelRow {
  id: string;
  manufacturer: string;
  model_name: string;
  measurement_types: string[] | null;
  validation_class: 'CLINICALLY_VALIDATED' | 'CONSUMER';
  status: 'APPROVED' | 'WITHDRAWN';
  integration: 'BLE_GATT_STANDARD';
}

export interface PatientDeviceRow {
  id: string;
  patient_id: string;
  label: string | null;
  /** SHA-256 of the device's identifier, trimmed and in lower case, as hexadecimal text. */
  hardware_id_hash: string;
  paired_at: string;
  revoked_at: string | null;
  device_models(): DeviceModelRow;
}
