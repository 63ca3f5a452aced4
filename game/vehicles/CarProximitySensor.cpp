/*
 * Makes the sensor's side of the vehicle available as a described field.
 */
#include "game/vehicles/CarProximitySensor.h"

#include "engine/core/TypeBuilder.h"

void CarProximitySensor::Describe(engine::TypeBuilder<CarProximitySensor>& type)
{
    type.Field("relativePosition", &CarProximitySensor::relativePosition);
}
