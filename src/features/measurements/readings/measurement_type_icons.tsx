import { type ComponentType, createElement } from 'react';
import IcOutlineBedtime from '~icons/ic/outline-bedtime';
import IcOutlineMonitorHeart from '~icons/ic/outline-monitor-heart';
import IcOutlineMonitorWeight from '~icons/ic/outline-monitor-weight';
import IcOutlinePsychology from '~icons/ic/outline-psychology';
import IcOutlineRemoveRedEye from '~icons/ic/outline-remove-red-eye';
import IcOutlineSentimentDissatisfied from '~icons/ic/outline-sentiment-dissatisfied';
import IcOutlineThermostat from '~icons/ic/outline-thermostat';
import IcOutlineWaterDrop from '~icons/ic/outline-water-drop';
import IcRoundAir from '~icons/ic/round-air';
import IcRoundDirectionsWalk from '~icons/ic/round-directions-walk';
import IcRoundFavoriteBorder from '~icons/ic/round-favorite-border';
import IcRoundHeight from '~icons/ic/round-height';
import IcRoundOpacity from '~icons/ic/round-opacity';
import IcRoundShowChart from '~icons/ic/round-show-chart';
import IcRoundSpeed from '~icons/ic/round-speed';
import IcRoundStraighten from '~icons/ic/round-straighten';
import {
  isMeasurementType,
  type MeasurementTypeCode,
} from '../../../../contract/measurements/measurement_types';

const icons: Record<MeasurementTypeCode, ComponentType> = {
  BLOOD_PRESSURE: IcOutlineMonitorHeart,
  HEART_RATE: IcRoundFavoriteBorder,
  BODY_TEMPERATURE: IcOutlineThermostat,
  SPO2: IcRoundAir,
  BLOOD_GLUCOSE: IcOutlineWaterDrop,
  BODY_WEIGHT: IcOutlineMonitorWeight,
  RESPIRATORY_RATE: IcRoundAir,
  INTRAOCULAR_PRESSURE: IcOutlineRemoveRedEye,
  HEIGHT: IcRoundHeight,
  WAIST_CIRCUMFERENCE: IcRoundStraighten,
  HEAD_CIRCUMFERENCE: IcRoundStraighten,
  MID_UPPER_ARM_CIRCUMFERENCE: IcRoundStraighten,
  PEAK_EXPIRATORY_FLOW: IcRoundSpeed,
  PAIN_SCORE: IcOutlineSentimentDissatisfied,
  GLASGOW_SCORE: IcOutlinePsychology,
  URINE_OUTPUT: IcRoundOpacity,
  STEPS: IcRoundDirectionsWalk,
  SLEEP_DURATION: IcOutlineBedtime,
  ECG: IcRoundShowChart,
};

export const measurementTypeIcon = (code: string) =>
  createElement(isMeasurementType(code) ? icons[code] : IcRoundShowChart);
