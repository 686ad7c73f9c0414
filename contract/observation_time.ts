/**
 * How a note begins that arrives long after what it tells was seen, as no request has a field for that: with the hour,
 * with the day where it was another one, or with neither where nobody knows.
 */
export const observationTime =
  /^(?:Observé|Observed|Patient remis|Patient handed over) (?:(?:à|at) (\d\d:\d\d)(?: \(([^)]*)\))?|plus tôt, heure inconnue|earlier, time unknown)(?:\. |$)/;
