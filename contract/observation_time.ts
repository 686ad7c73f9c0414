/**
 * How a note begins that arrives long after what it tells was seen, as no request has a field for that: with the hour,
 * with the day where it was another one, or with neither where nobody knows.
 */
export const observationTime =
  /^(?:Observé|Observed|Patient remis|Patient handed over) (?:(?:à|at) ((?:[01]\d|2[0-3]):[0-5]\d)(?: \(([^)]*)\))?|plus tôt, heure inconnue|earlier, time unknown)(?:\. |$)/;
